import { createServer, type IncomingMessage } from "node:http";
import type { AddressInfo } from "node:net";
import { getRequestListener } from "@hono/node-server";
import { getConnInfo } from "@hono/node-server/conninfo";
import { getIP } from "better-auth/api";
import { Hono } from "hono";
import { cors } from "hono/cors";
import { wait } from "#/packages/core/wait";
import { account } from "./api/account";
import { calls } from "./api/calls";
import { compliance } from "./api/compliance";
import { contacts } from "./api/contacts";
import { content } from "./api/content";
import { admit, type Service, signedIn, tokenOf } from "./api/context";
import { devices, openDevices } from "./api/devices";
import { formerTokens, openFormerTokens } from "./api/former-tokens";
import { numbers } from "./api/numbers";
import { open, pushEvents } from "./api/open";
import { settings } from "./api/settings";
import { support, supportMessages } from "./api/support";
import { users } from "./api/users";
import { voicemails } from "./api/voicemails";
import { AUTH_PATH, AUTH_PATHS, createAuth, isTrustedOrigin, withAddress } from "./auth";
import { limitBodies } from "./bodies";
import { openDatabase } from "./database";
import { files, webApp } from "./files";
import { Heartbeat } from "./heartbeat";
import { inTurn } from "./in-turn";
import { Lines, type ServiceWithLines } from "./line/lines";
import { places } from "./places";
import { Pushes } from "./pushes";
import { Refusal, refusalResponse, toRefusal } from "./refusal";
import { makeRoom } from "./room";
import { isEmpty, reset } from "./seed";
import { acceptSockets } from "./sockets";
import { Steering } from "./steering";
import { steeringRoutes } from "./steering-routes";
import { website } from "./website";

export interface ServiceOptions {
  port: number;
  /** Where the data lies. */
  folder: string;
  /** A built web app to serve beside the service. */
  web?: string;
  /** The service's public address, if that isn't the one at which it listens. */
  url?: string;
  secret?: string;
  code?: string;
  /** Addresses of the proxies in front of the service. */
  proxies?: string[];
  /** The file of the Firebase service account that pushes are sent with. */
  pushAccount?: string;
  /** Adds the routes that tests steer the service with, and a first user. */
  development: boolean;
  say?: (line: string) => void;
}

export interface RunningService extends ServiceWithLines {
  port: number;
  close: () => Promise<void>;
}

function api(service: Service) {
  return new Hono()
    .route("/", open(service))
    .route("/", openDevices(service))
    .route("/", openFormerTokens(service))
    .use(signedIn(service))
    .route("/", users(service))
    .route("/", settings(service))
    .route("/", calls(service))
    .route("/", voicemails(service))
    .route("/", devices(service))
    .route("/", numbers(service))
    .route("/", account(service))
    .route("/", compliance(service))
    .route("/", contacts(service))
    .route("/", content(service))
    .route("/", support(service))
    .route("/", formerTokens(service));
}

function application(service: ServiceWithLines, { development, web, proxies }: ServiceOptions) {
  const app = new Hono();
  app.use(
    cors({
      origin: (origin, c) => (isTrustedOrigin(origin, c.req.header("host")) ? origin : null),
      credentials: true,
      exposeHeaders: ["Retry-After", "set-auth-token", "set-auth-jwt"],
      maxAge: 600,
    }),
  );
  app.use(limitBodies);
  if (development) {
    app.use(async (c, next) => {
      const rule = await service.steering.take(c.req.method, c.req.path, () =>
        admit(service, tokenOf(c)).then(
          ({ profile }) => profile.personal_number,
          () => undefined,
        ),
      );
      if (rule?.delayMs) await wait(rule.delayMs);
      if (!rule?.status) return next();
      if (rule.retryAfter) c.header("Retry-After", String(rule.retryAfter));
      const refusal = new Refusal(rule.status as 400, rule.code, rule.reason);
      // The sign-in library has its own form of errors.
      if (c.req.path.startsWith(AUTH_PATH))
        return c.json({ code: rule.code, message: rule.reason }, refusal.status);
      return refusalResponse(c, refusal);
    });
    app.route("/_test", steeringRoutes(service));
  }
  app.on(["GET", "POST"], AUTH_PATHS, (c) => {
    const headers = withAddress(c.req.raw.headers, getConnInfo(c).remote.address, proxies);
    return service.auth.handler(new Request(c.req.raw, { headers }));
  });
  app.route("/api/v1", api(service));
  app.route("/maps/api", places());
  app.route("/", pushEvents(service));
  app.route("/", supportMessages(service));
  app.route("/", files());
  app.route("/", website());
  if (web) app.route("/", webApp(web));
  else app.get("/", (c) => c.text("The local service of Mavu. The app is served by another port."));
  app.onError((error, c) => refusalResponse(c, toRefusal(error)));
  app.notFound((c) => refusalResponse(c, new Refusal(404, "not_found_error")));
  return app;
}

export async function startService(options: ServiceOptions): Promise<RunningService> {
  const { port, folder, development, say = console.log } = options;
  const db = openDatabase(folder);
  const auth = await createAuth({
    db,
    folder,
    url: options.url ?? `http://localhost:${port}`,
    secret: options.secret,
    code: options.code,
    proxies: options.proxies,
    isLimited: !development,
    say,
  });
  makeRoom(db);
  if (development && isEmpty(db)) reset(db);
  const base: Service = {
    db,
    auth,
    url: options.url,
    development,
    heartbeat: new Heartbeat(),
    pushes: new Pushes(db, options.pushAccount, say),
    steering: new Steering(),
  };
  const service = { ...base, lines: new Lines(base) };
  const answer = getRequestListener(application(service, options).fetch);
  const askerOf = ({ headers, socket }: IncomingMessage) => {
    const claimed = new Headers({ "X-Forwarded-For": String(headers["x-forwarded-for"] ?? "") });
    return getIP(withAddress(claimed, socket.remoteAddress, options.proxies), auth.options) ?? "";
  };
  // Longer than proxies keep a silent connection. If the service closed it first, a request on its way would be lost.
  const server = createServer({ requestTimeout: 60_000, keepAliveTimeout: 180_000 }, inTurn(answer, askerOf));
  // Without this, an answer that its client never reads would stay in the memory for good.
  server.setTimeout(120_000);
  const stopSockets = acceptSockets(server, service);
  await new Promise<void>((done, fail) => {
    server.once("error", fail);
    server.listen(port, done);
  });
  return {
    ...service,
    port: (server.address() as AddressInfo).port,
    close: async () => {
      service.lines.close();
      stopSockets();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
      db.close();
    },
  };
}
