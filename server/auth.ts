// Sign-in speaks the standard routes of the better-auth library under "/api/auth" of the service's address.
import { randomBytes, randomUUID } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { inspect } from "node:util";
import { expo } from "@better-auth/expo";
import { betterAuth, type GenericEndpointContext } from "better-auth";
import { APIError, createAuthMiddleware, getIP } from "better-auth/api";
import { getMigrations } from "better-auth/db/migration";
import { bearer, jwt, phoneNumber } from "better-auth/plugins";
import { parsePhoneNumberFromString } from "libphonenumber-js/max";
import { Codes } from "./codes";
import { PHONE_LOGIN_DOMAIN } from "./data/people";
import { type Db, tryToWrite } from "./database";
import { SERVED_COUNTRIES } from "./profiles";
import { isOfDeletedUser, prolong, rememberSessions, SESSION_MS } from "./sessions";

export const AUTH_PATH = "/api/auth";
export const DEVICE_HEADER = "X-Quendo-Device-Uid";
/** The routes that phones use. The library has others, such as sign-in by password, where guessing goes unnoticed. */
export const AUTH_PATHS = [
  "phone-number/send-otp",
  "phone-number/verify",
  "get-session",
  "token",
  "update-user",
  "revoke-sessions",
  "delete-user",
  "sign-out",
].map((path) => `${AUTH_PATH}/${path}`);
/** Where a phone asks whether its session is still valid. */
const SESSION_PATHS = ["/get-session", "/token"];
/** The limit for one network address, which a household, an office or a whole mobile network may share. */
const CODES_A_MINUTE = { window: 60, max: 300 };
/** Holds the client's address. The service always sets this header itself, so that no request can claim another one. */
const ADDRESS_HEADER = "x-client-address";

interface AuthSettings {
  db: Db;
  folder: string;
  url: string;
  secret?: string;
  /** One code for everybody, for development; without it each code is random. */
  code?: string;
  /** The addresses of proxies in front of the service. Only they may tell the address of a client. */
  proxies?: string[];
  isLimited?: boolean;
  say: (line: string) => void;
}

/** Made once for each data folder, so that sessions outlive a restart. */
function ownSecret(folder: string): string {
  const file = join(folder, "secret");
  const known = existsSync(file) && readFileSync(file, "utf8");
  if (known) return known;
  const drawn = randomBytes(32).toString("base64url");
  writeFileSync(file, drawn, { mode: 0o600 });
  return drawn;
}

/** Pages of the same machine may sign in whatever port they are served from; so may the installed app. */
export function isTrustedOrigin(origin: string, host: string | null | undefined): boolean {
  if (origin.startsWith("mavu://")) return true;
  return URL.canParse(origin) && new URL(origin).hostname === (host ?? "").replace(/:\d+$/, "");
}

/** A request's headers, with the address that it really came from. */
export function withAddress(given: Headers, address = "", proxies: string[] = []): Headers {
  const headers = new Headers(given);
  const claimed = proxies.length > 0 ? headers.get("x-forwarded-for") : null;
  headers.set(ADDRESS_HEADER, claimed ? `${claimed}, ${address}` : address);
  return headers;
}

const networkOf = (ctx?: GenericEndpointContext): string =>
  (ctx?.headers && getIP(ctx.headers, ctx.context.options)) ?? "";

export async function createAuth(settings: AuthSettings) {
  const { db, folder, url, secret, code: usualCode, proxies, isLimited = false, say } = settings;
  const codes = new Codes(usualCode);
  const auth = betterAuth({
    baseURL: url,
    basePath: AUTH_PATH,
    secret: secret || ownSecret(folder),
    database: db,
    telemetry: { enabled: false },
    advanced: {
      // Counts a larger network than usual as one client: in IPv6, one home often has 256 of the usual size.
      ipAddress: { ipAddressHeaders: [ADDRESS_HEADER], trustedProxies: proxies, ipv6Subnet: 48 },
    },
    rateLimit: {
      enabled: isLimited,
      // Only requests for codes are limited by address. Other limits would let one user block a whole network, and
      // guesses and floods are stopped elsewhere.
      customRules: { "/phone-number/send-otp": CODES_A_MINUTE, "/**": false },
    },
    logger: {
      // Keeps entries short and on one line, since they may contain the whole request of a stranger.
      log: (_level, ...parts) =>
        console.error(inspect(parts, { breakLength: Infinity, maxStringLength: 200 })),
    },
    trustedOrigins: (request) => {
      const origin = request?.headers.get("origin") ?? request?.headers.get("expo-origin") ?? "";
      return isTrustedOrigin(origin, request?.headers.get("host")) ? [origin] : [];
    },
    user: {
      deleteUser: { enabled: true },
      additionalFields: {
        onboardingCompleted: { type: "boolean", defaultValue: false },
        isNewUser: { type: "boolean", defaultValue: true, input: false },
        externalId: { type: "string", required: false, input: false },
      },
    },
    // Sessions are prolonged below, since the library ends a session if it can't save that, for example on a full disk.
    session: { expiresIn: SESSION_MS / 1000, freshAge: 0, disableSessionRefresh: true },
    databaseHooks: {
      user: {
        create: {
          before: async (user) => ({ data: { ...user, externalId: randomUUID() } }),
          after: async (user) => {
            const number = String(user.phoneNumber);
            db.prepare(
              "INSERT INTO profile (id, auth_id, personal_number, country_code) VALUES (?, ?, ?, ?)",
            ).run(
              String(user.externalId),
              user.id,
              number,
              parsePhoneNumberFromString(number)?.country ?? "US",
            );
          },
        },
        update: {
          before: async (user) => ({
            data: user.onboardingCompleted === true ? { ...user, isNewUser: false } : user,
          }),
        },
        delete: {
          before: async (user) => rememberSessions(db, user.id),
          after: async (user) => {
            db.prepare("DELETE FROM profile WHERE auth_id = ?").run(user.id);
          },
        },
      },
    },
    plugins: [
      bearer(),
      jwt({
        jwt: {
          issuer: "mavu",
          audience: "mavu",
          expirationTime: "1h",
          definePayload: ({ session }) => ({ sid: session.id }),
        },
      }),
      expo(),
      phoneNumber({
        // Accepts only one way to write a number. Otherwise, its owner would get an account for each.
        phoneNumberValidator: (number) => {
          const parsed = parsePhoneNumberFromString(number);
          return parsed?.number === number && parsed.isPossible();
        },
        signUpOnVerification: { getTempEmail: (number) => `${number.slice(1)}@${PHONE_LOGIN_DOMAIN}` },
        sendOTP: ({ phoneNumber: number }, ctx) => {
          // Deletes the code that the library has saved. It isn't used, since `codes` has its own.
          db.prepare("DELETE FROM verification").run();
          const country = parsePhoneNumberFromString(number)?.country;
          if (country && !SERVED_COUNTRIES.includes(country)) {
            throw new APIError("FORBIDDEN", {
              code: "REGION_NOT_SUPPORTED",
              message: "Text messages can't be sent to this country",
            });
          }
          const code = codes.ask(number, networkOf(ctx));
          if (code) say(`Code for ${number}: ${code.replace(/\d{4}(?=\d)/g, "$& ")}`);
        },
        verifyOTP: ({ phoneNumber: number, code }, ctx) => {
          codes.check(number, networkOf(ctx), code);
          return true;
        },
      }),
    ],
    hooks: {
      before: createAuthMiddleware(async (ctx) => {
        // Tells a deleted user's other phones why their session is over, so that they delete their data, too.
        if (SESSION_PATHS.includes(ctx.path) && isOfDeletedUser(db, ctx.headers?.get("authorization")))
          throw new APIError("UNAUTHORIZED", { code: "ACCOUNT_DELETED", message: "The account was deleted" });
        // An account keeps its number. If it could leave it, the next owner of the number couldn't register.
        if (ctx.body?.updatePhoneNumber || ctx.body?.phoneNumber === null)
          throw new APIError("BAD_REQUEST", {
            code: "PHONE_NUMBER_CANNOT_BE_UPDATED",
            message: "Phone number cannot be updated",
          });
      }),
      after: createAuthMiddleware(async (ctx) => {
        if (ctx.path === "/token" && ctx.context.session) prolong(db, ctx.context.session.session);
        if (ctx.path !== "/phone-number/verify") return;
        const answer = ctx.context.returned;
        if (answer instanceof Error || typeof answer !== "object" || answer === null || !("user" in answer))
          return;
        const user = answer.user as { isNewUser?: boolean } | null;
        return ctx.json({ ...answer, isNewUser: user?.isNewUser === true });
      }),
    },
  });
  await (await getMigrations(auth.options)).runMigrations();
  // If the secret has changed, the stored keys can't be read and signing fails. Without them, the library makes new
  // ones; then each user has to sign in again.
  await auth.api
    .signJWT({ body: { payload: {} } })
    .catch(() => tryToWrite(() => db.prepare("DELETE FROM jwks").run()));
  return auth;
}

export type Auth = Awaited<ReturnType<typeof createAuth>>;

/** The user and the session to which a valid call-service token belongs. */
export async function readToken(auth: Auth, token: string) {
  const { payload } = await auth.api.verifyJWT({ body: { token } });
  return payload?.sub ? { userId: payload.sub, sessionId: String(payload.sid) } : null;
}
