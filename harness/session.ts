import type { BrowserContext } from "playwright-core";
import { steerService } from "#/server/steer";

const SERVICE = process.env.SERVICE_URL ?? "http://localhost:8787";
export const CODE = process.env.SIGN_IN_CODE ?? "4242";

async function post(path: string, body: object, headers = {}): Promise<Response> {
  const response = await fetch(SERVICE + path, {
    method: "POST",
    headers: { "Content-Type": "application/json", Origin: new URL(SERVICE).origin, ...headers },
    body: JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`${path} answered ${response.status}: ${await response.text()}`);
  return response;
}

/** A registered user of the journey's own, so that journeys don't disturb each other. */
export const createUser = async (name = "Casey Jordan"): Promise<string> =>
  (await steerService(SERVICE).newUser(name)).phoneNumber;

const PREPARED = {
  "phone.permissions\\statuses": JSON.stringify({
    microphone: "granted",
    notifications: "granted",
    contacts: "granted",
  }),
  // Hides the debug button, which would cover buttons that a journey presses.
  "mavu.stores\\mavu.store.debug": JSON.stringify({ state: { bubbleHidden: true }, version: 0 }),
};

export type Stored = Record<string, string>;

/** Fills the phone's storage before the context's first page opens. */
async function fillStorage(context: BrowserContext, entries: Stored): Promise<void> {
  await context.addInitScript((stored) => {
    // A page framed in the app may have no storage.
    if (window !== top || sessionStorage.getItem("filled")) return;
    sessionStorage.setItem("filled", "yes");
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  }, entries);
}

/** The context's pages start on a phone that asks for no permission any more. */
export const grantPermissions = (context: BrowserContext): Promise<void> => fillStorage(context, PREPARED);

/** Signs the user in and answers what their phone then keeps in "mavu.auth.session". */
export async function openSession(phoneNumber: string): Promise<Stored> {
  await post("/api/auth/phone-number/send-otp", { phoneNumber });
  const answer = await post("/api/auth/phone-number/verify", { phoneNumber, code: CODE });
  const { user, token } = (await answer.json()) as { user: object; token: string };
  return {
    "mavu-auth_bearer_session_token": answer.headers.get("set-auth-token") ?? token,
    "mavu-auth_session_data": JSON.stringify({ user, session: { token } }),
  };
}

/** Like `grantPermissions`, with the user signed in. */
export async function signIn(
  context: BrowserContext,
  phoneNumber: string,
  stored: Stored = {},
): Promise<void> {
  const session = Object.entries(await openSession(phoneNumber)).map(([key, value]) => [
    `mavu.auth.session\\${key}`,
    value,
  ]);
  await fillStorage(context, { ...PREPARED, ...stored, ...Object.fromEntries(session) });
}

/** Ends all sessions of the user, as they can do on another phone. */
export async function endSessions(phoneNumber: string): Promise<void> {
  const token = (await openSession(phoneNumber))["mavu-auth_bearer_session_token"];
  await post("/api/auth/revoke-sessions", {}, { Authorization: `Bearer ${token}` });
}
