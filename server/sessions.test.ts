import { once } from "node:events";
import { rmSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";
import { afterEach, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import { SEED } from "./seed";
import { startTestService, type TestService } from "./testing";

const DAY_MS = 24 * 3600 * 1000;

let service: TestService;
afterEach(async () => {
  vi.useRealTimers();
  await service.close();
});

const authenticated = (path: string, session: string, method = "GET") =>
  fetch(`${service.address}/api/auth${path}`, {
    method,
    headers: { Authorization: `Bearer ${session}`, Origin: service.address },
  });
async function openSession() {
  const session = await service.openSession(SEED.user.phoneNumber);
  const { token } = (await (await authenticated("/token", session)).json()) as { token: string };
  return { session, token };
}
const me = async (token: string) => (await service.api(token, "GET", "/users/me")).body;

it("costs its users a new sign-in when its secret changes or gets lost, and nothing else", async () => {
  service = await startTestService();
  await service.signIn(SEED.user.phoneNumber);
  for (const secret of ["one that the operator has chosen later", "", undefined]) {
    if (secret === undefined) rmSync(join(service.folder, "secret"));
    await service.restart({ secret });
    expect(await me(await service.signIn(SEED.user.phoneNumber))).toMatchObject({ name: SEED.user.name });
  }
});

it("keeps a session for as long as its phone comes back, and no longer", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true, toFake: ["Date"] });
  service = await startTestService();
  await service.openSession(SEED.user.phoneNumber);
  const session = await service.openSession(SEED.user.phoneNumber);
  for (const days of [60, 60, 60]) {
    vi.setSystemTime(Date.now() + days * DAY_MS);
    expect((await authenticated("/token", session)).status).toBe(200);
  }
  const db = new Database(join(service.folder, "service.sqlite"));
  expect(db.prepare("SELECT count(*) FROM session").pluck().get()).toBe(1);
  db.close();
  const { token } = (await (await authenticated("/token", session)).json()) as { token: string };
  const chat = `${service.address}/support/messages?ticket=${await service.ticketFor(token)}`;
  expect((await fetch(chat)).status).toBe(200);
  vi.setSystemTime(Date.now() + 100 * DAY_MS);
  expect((await fetch(chat)).status).toBe(401);
  expect((await authenticated("/token", session)).status).toBe(401);
});

it("ends the tokens, the support chat and the line of a phone in the moment in which it signs out, and sockets of phones that vanished", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true, toFake: ["setInterval", "clearInterval"] });
  service = await startTestService();
  const { session, token } = await openSession();
  const other = await service.signIn(SEED.user.phoneNumber);
  const closed: string[] = [];
  const open = (name: string, path: string, withToken: string, autoPong = true) => {
    const socket = new WebSocket(service.address.replace("http", "ws") + path, [`Bearer_${withToken}`], {
      autoPong,
    });
    socket.on("close", (code) => closed.push(`${name} ${code}`));
    return new Promise((done) => socket.on("open", done));
  };
  await open("line", "/line", token);
  await open("heartbeat", "/ws", token);
  await open("other phone", "/ws", other);
  await open("vanished phone", "/ws", other, false);
  const pass = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    expect((await fetch(`${service.address}/api/v1/health`)).ok).toBe(true);
  };
  await pass(55_000);
  expect(closed).toEqual([]);
  const tickets = [await service.ticketFor(token), await service.ticketFor(other)];
  const readChats = () =>
    Promise.all(tickets.map((each) => fetch(`${service.address}/support/messages?ticket=${each}`)));
  expect((await readChats()).map(({ status }) => status)).toEqual([200, 200]);
  await authenticated("/sign-out", session, "POST");
  expect((await readChats()).map(({ status }) => status)).toEqual([401, 200]);
  expect((await service.api(token, "GET", "/users/me")).status).toBe(401);
  expect((await service.api(other, "GET", "/users/me")).status).toBe(200);
  await vi.waitFor(() => expect(closed.sort()).toEqual(["heartbeat 4401", "line 4401"]));
  await pass(55_000);
  await vi.waitFor(() => expect(closed).toContain("vanished phone 1006"));
  expect(closed).toHaveLength(3);
});

it("leaves a call to its phone though that is signed out, whatever other phones there are", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true, toFake: ["setInterval", "clearInterval"] });
  service = await startTestService();
  const { session, token } = await openSession();
  const openLine = async (line: string, withToken: string) => {
    const socket = new WebSocket(`${service.address.replace("http", "ws")}/line`, [`Bearer_${withToken}`]);
    socket.on("message", () => socket.send(JSON.stringify({ heard: 0 })));
    await once(socket, "open");
    socket.send(JSON.stringify({ line, heard: 0 }));
    await once(socket, "message");
    return socket;
  };
  const phone = await openLine("phone", token);
  await service.steer.line(SEED.user.phoneNumber, { do: "call-in", number: "+19175550142" });
  await openLine("tablet", await service.signIn(SEED.user.phoneNumber));
  await authenticated("/sign-out", session, "POST");
  for (let seconds = 0; seconds < 60; seconds += 2) {
    await vi.advanceTimersByTimeAsync(2000);
    await fetch(`${service.address}/api/v1/health`);
  }
  expect(phone.readyState).toBe(WebSocket.OPEN);
});
