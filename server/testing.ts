import { pbkdf2Sync } from "node:crypto";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect } from "vitest";
import { wait } from "#/packages/core/wait";
import { SEED } from "./seed";
import { type ServiceOptions, startService } from "./service";
import { steerService } from "./steer";

/** How long a request may take, as all captions wait for it. With a hostile text, a careless pattern takes minutes. */
const LONGEST_MS = 1000;

export function expectPrompt(start: number, what: string) {
  const took = performance.now() - start;
  if (took < LONGEST_MS) return;
  // A busy or slow machine takes longer for everything, so this compares with work that usually takes a second.
  const again = performance.now();
  pbkdf2Sync("", "", 2_000_000, 64, "sha512");
  expect(took, what).toBeLessThan(5 * (performance.now() - again));
}

/** The request that opens a WebSocket, for tests that then send what no library would. */
export const upgradeRequest = (path: string, token: string) =>
  [
    `GET ${path} HTTP/1.1`,
    "Host: localhost",
    "Connection: Upgrade",
    "Upgrade: websocket",
    "Sec-WebSocket-Version: 13",
    "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==",
    `Sec-WebSocket-Protocol: Bearer_${token}`,
    "\r\n",
  ].join("\r\n");

/** Starts a service for one test file, on a free port and with a folder that is deleted at the end. */
export async function startTestService(settings: Partial<ServiceOptions> = {}) {
  const folder = mkdtempSync(join(tmpdir(), "mavu-service-"));
  const start = (port: number, changes?: Partial<ServiceOptions>) =>
    startService({
      port,
      folder,
      code: SEED.code,
      development: true,
      say: () => {},
      ...settings,
      ...changes,
    });
  let service = await start(0);
  const address = `http://localhost:${service.port}`;

  const post = (path: string, body: unknown) =>
    fetch(address + path, {
      method: "POST",
      headers: { "Content-Type": "application/json", Origin: "http://localhost:8081" },
      body: JSON.stringify(body),
    });

  /** Signs in, or registers, and answers with the session's token. */
  async function openSession(phoneNumber: string): Promise<string> {
    await post("/api/auth/phone-number/send-otp", { phoneNumber });
    const verified = await post("/api/auth/phone-number/verify", { phoneNumber, code: SEED.code });
    return verified.headers.get("set-auth-token") ?? "";
  }

  return {
    address,
    folder,
    steer: steerService(address),
    post,
    openSession,
    /** The same, and answers with the call-service token. */
    async signIn(phoneNumber: string): Promise<string> {
      const session = await openSession(phoneNumber);
      const answer = await fetch(`${address}/api/auth/token`, {
        headers: { Authorization: `Bearer ${session}` },
      });
      return ((await answer.json()) as { token: string }).token;
    },
    async api<Body = Record<string, unknown>>(token: string, method: string, path: string, body?: unknown) {
      const response = await fetch(`${address}/api/v1${path}`, {
        method,
        headers: { ...(token && { Authorization: `Bearer ${token}` }), "Content-Type": "application/json" },
        body: typeof body === "string" || body === undefined ? body : JSON.stringify(body),
      });
      return { status: response.status, body: (await response.json()) as Body };
    },
    /** The ticket with which the support chat's page reads and sends messages. */
    async ticketFor(token: string): Promise<string> {
      const headers = { Authorization: `Bearer ${token}` };
      const page = await fetch(`${address}/api/v1/support/intercom`, { headers });
      return /"ticket":"([^"]+)"/.exec(await page.text())?.[1] ?? "";
    },
    /** From then on nothing can be written. */
    fillDisk: () => service.db.pragma("query_only = ON"),
    async restart(changes?: Partial<ServiceOptions>) {
      const { port } = service;
      await service.close();
      // Gives clients time to notice that their connections are closed.
      await wait(10);
      service = await start(port, changes);
    },
    async close() {
      await service.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

export type TestService = Awaited<ReturnType<typeof startTestService>>;
