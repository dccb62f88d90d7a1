import { mkdtempSync, rmSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, describe, expect, it } from "vitest";
import { type RunningService, startService } from "./service";

const folder = mkdtempSync(join(tmpdir(), "mavu-strangers-"));
/** What the service has sent as text messages. */
const sent: string[] = [];
let service: RunningService;
let address: string;

beforeAll(async () => {
  service = await startService({ port: 0, folder, development: false, say: (line) => sent.push(line) });
  address = `http://localhost:${service.port}`;
});
afterAll(async () => {
  await service.close();
  rmSync(folder, { recursive: true, force: true });
});

const signIn = (step: string, body: object, claimed: string, at = address, phone = "") =>
  fetch(`${at}/api/auth/phone-number/${step}`, {
    method: "POST",
    headers: {
      "Content-Type": "application/json",
      Origin: at,
      "X-Forwarded-For": claimed,
      "X-Quendo-Device-Uid": phone,
    },
    body: JSON.stringify(body),
  });
const codeFor = (phoneNumber: string) => sent.findLast((line) => line.includes(phoneNumber))?.slice(-4);

it("sends thirty people of one network their codes in the same minute", async () => {
  const numbers = Array.from({ length: 30 }, (_, index) => `+1212555${1000 + index}`);
  const answers = await Promise.all(
    numbers.map((phoneNumber) => signIn("send-otp", { phoneNumber }, "198.51.100.7")),
  );
  expect(answers.filter(({ ok }) => !ok)).toEqual([]);
  const [phoneNumber = ""] = numbers;
  expect((await signIn("verify", { phoneNumber, code: codeFor(phoneNumber) }, "198.51.100.7")).ok).toBe(true);
});

it("lets nobody guess a code, whatever addresses the guesses claim to come from", async () => {
  const phoneNumber = "+12125550177";
  const codes: (string | undefined)[] = [];
  for (let guess = 0; guess < 40; guess++) {
    const claimed = `203.0.113.${guess}`;
    if (guess % 5 === 0) await signIn("send-otp", { phoneNumber }, claimed);
    const right = Number(codeFor(phoneNumber));
    const wrong = String((right + 1) % 10_000).padStart(4, "0");
    codes.push(
      ((await (await signIn("verify", { phoneNumber, code: wrong }, claimed)).json()) as { code: string })
        .code,
    );
  }
  expect(codes.slice(20)).toEqual(Array(20).fill("TOO_MANY_ATTEMPTS"));
  const late = await signIn("verify", { phoneNumber, code: codeFor(phoneNumber) }, "203.0.113.99");
  expect(late.ok).toBe(false);
});

describe("behind a proxy", () => {
  let guarded: RunningService;
  beforeAll(async () => {
    guarded = await startService({
      port: 0,
      folder: join(folder, "behind-a-proxy"),
      development: false,
      code: "4242",
      proxies: ["127.0.0.1", "::1"],
      say: () => {},
    });
  });
  afterAll(() => guarded.close());

  const ask = (phoneNumber: string, from: string) =>
    signIn("send-otp", { phoneNumber }, from, `http://localhost:${guarded.port}`);
  async function tryCode(phoneNumber: string, code: string, from: string, phone?: string): Promise<number> {
    await ask(phoneNumber, from);
    const at = `http://localhost:${guarded.port}`;
    return (await signIn("verify", { phoneNumber, code }, from, at, phone)).status;
  }

  it("keeps the network of a guessing stranger out, not the number's owner", async () => {
    const phoneNumber = "+12125550178";
    const home = "203.0.113.5";
    for (let guess = 0; guess < 25; guess++) await tryCode(phoneNumber, "0000", "198.51.100.66");
    expect(await tryCode(phoneNumber, "4242", "198.51.100.66")).toBe(403);
    expect(await tryCode(phoneNumber, "4242", home)).toBe(200);
    guarded.db
      .prepare(
        "INSERT INTO device (device_uid, profile_id) SELECT 'own', id FROM profile WHERE personal_number = ?",
      )
      .run(phoneNumber);
    for (const [from, phone] of [
      [home, ""],
      ["203.0.113.77", "own"],
    ] as const) {
      const guesses = [];
      for (let network = 0; network < 70; network++)
        guesses.push(await tryCode(phoneNumber, "0000", `192.0.2.${network}`));
      expect(guesses.filter((status) => status !== 403).length).toBeLessThanOrEqual(60);
      expect(await tryCode(phoneNumber, "4242", from, phone)).toBe(200);
    }
  });

  it("lets nobody keep a number's owner out by asking for codes", async () => {
    const phoneNumber = "+12125550179";
    for (let network = 0; network < 70; network++) await ask(phoneNumber, `192.0.2.${network}`);
    expect(await tryCode(phoneNumber, "4242", "203.0.113.6")).toBe(200);
  });

  it("lets nobody guess at many numbers, from all the networks of a home either", async () => {
    const guesses = [];
    for (let guess = 0; guess < 130; guess++) {
      const from = `2001:db8:7:${guess.toString(16)}::1`;
      guesses.push(await tryCode(`+1212555${2000 + guess}`, "0000", from));
      // A number of their own doesn't buy them more.
      if (guess % 40 === 0) await tryCode("+12125550180", "4242", from);
    }
    expect(guesses.filter((status) => status !== 403)).toHaveLength(100);
    expect(await tryCode("+12125552200", "4242", "2001:db8:8::1")).toBe(200);
  });
});

it.each(["phone-number/request-password-reset", "phone-number/reset-password", "sign-in/phone-number"])(
  "offers no way in by password: %s",
  async (path) => {
    for (const each of [path, `${path}/`, `/${path}`, path.toUpperCase(), path.replace("-", "%2D")]) {
      const answer = await fetch(`${address}/api/auth/${each}`, {
        method: "POST",
        headers: { "Content-Type": "application/json", Origin: address },
        body: JSON.stringify({
          phoneNumber: "+12125550177",
          otp: "0000",
          password: "a long one",
          newPassword: "a long one",
        }),
      });
      expect(answer.status).toBe(404);
    }
  },
);

const upgrade = (path: string) =>
  [
    `GET ${path} HTTP/1.1`,
    "Host: localhost",
    "Connection: Upgrade",
    "Upgrade: websocket",
    "Sec-WebSocket-Version: 13",
    "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==",
    "Sec-WebSocket-Protocol: Bearer_made-up",
    "\r\n",
  ].join("\r\n");

it.each(["//", "/constructor", "/ws", "/line"])("outlives nonsense sent to a socket at %s", async (path) => {
  const socket = connect(service.port, "localhost");
  socket.on("error", () => {});
  socket.write(upgrade(path));
  await new Promise((done) => socket.once("data", done));
  socket.write(Buffer.alloc(64, 0xff));
  await new Promise((done) => socket.once("close", done).resume());
  expect((await fetch(`${address}/api/v1/health`)).ok).toBe(true);
});

it("plays recordings without keeping others waiting", async () => {
  const before = process.cpuUsage();
  const recordings = Array.from({ length: 60 }, (_, index) =>
    fetch(`${address}/recordings/voice-${index % 4}-${120 - index}.wav`),
  );
  expect((await fetch(`${address}/api/v1/health`)).ok).toBe(true);
  const longest = await (await recordings[0])?.arrayBuffer();
  expect(longest?.byteLength).toBe(44 + 120 * 11_025);
  await Promise.all(recordings);
  // However busy the machine, it is little work.
  expect(process.cpuUsage(before).user / 1e6).toBeLessThan(5);
  expect((await fetch(`${address}/recordings/constructor`)).status).toBe(404);
});

it("reads no endless request", async () => {
  const answer = await fetch(`${address}/api/v1/analytics/batch`, {
    method: "POST",
    body: " ".repeat(2 * 1024 * 1024),
  });
  expect(answer.status).toBe(413);
});
