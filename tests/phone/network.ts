import { WebSocket } from "ws";
import type { Answer, Host } from "./native/host";
import type { Storage } from "./storage";

/** Where an app that names no service looks for it. */
const DEFAULT_SERVICE = /^(http|ws):\/\/localhost:8787/;

function reach(url: string): string {
  const service = process.env.SERVICE_URL ?? "http://localhost:8787";
  const reached = url.replace(DEFAULT_SERVICE, (_, scheme: string) => service.replace(/^http/, scheme));
  if (!/^(localhost|127\.0\.0\.1)$/.test(new URL(reached).hostname))
    throw new Error(`Only this machine can be reached, not ${url}`);
  return reached;
}

/** Like a phone's client, and unlike a browser, it sends no Origin by itself and shows every header. */
export function createNetwork(storage: Storage, killed: AbortSignal): Pick<Host, "fetch" | "openSocket"> {
  async function request(...[{ url, headers, body, ...init }]: Parameters<Host["fetch"]>): Promise<Answer> {
    const sent = new Headers(Array.from(headers ?? [], ([name, value]) => [name, value]));
    const keepsCookies = init.credentials !== "omit";
    if (storage.cookies && keepsCookies) sent.set("Cookie", storage.cookies);
    const response = await fetch(reach(url), {
      method: init.method,
      redirect: init.redirect,
      headers: sent,
      body: /^(GET|HEAD)$/.test(init.method) || body == null ? undefined : Buffer.from(body),
      signal: killed,
    });
    const bytes = Buffer.from(await response.arrayBuffer());
    const cookies = response.headers.getSetCookie().map((cookie) => cookie.split(";")[0]);
    if (cookies.length > 0 && keepsCookies) storage.cookies = cookies.join("; ");
    return {
      status: response.status,
      statusText: response.statusText,
      url: response.url,
      headers: [...response.headers],
      text: bytes.toString("utf8"),
      base64: bytes.toString("base64"),
    };
  }

  return {
    fetch(asked, done) {
      request(asked, done).then(
        (answer) => killed.aborted || done(null, answer),
        (error: Error) => killed.aborted || done(error.message),
      );
    },
    openSocket(url, protocols, headers, on) {
      // A phone hands each message over by itself: the app has dealt with one before it hears the next.
      const options = { headers: { ...headers }, allowSynchronousEvents: false };
      const socket = new WebSocket(reach(url), Array.from(protocols), options);
      socket.on("open", () => on.open(socket.protocol));
      socket.on("message", (message) => on.message(String(message)));
      socket.on("close", (code, reason) => killed.aborted || on.close(code, String(reason)));
      socket.on("error", (error) => killed.aborted || on.fail(error.message));
      killed.addEventListener("abort", () => socket.terminate());
      return socket;
    },
  };
}
