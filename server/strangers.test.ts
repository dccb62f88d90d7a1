import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { Agent, type IncomingMessage, request } from "node:http";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, it } from "vitest";
import { type RunningService, startService } from "./service";
import { expectPrompt, upgradeRequest } from "./testing";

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

const signIn = (step: string, body: object, claimed: string, at = address) =>
  fetch(`${at}/api/auth/phone-number/${step}`, {
    method: "POST",
    headers: {
      "Content-Type": "application/json",
      Origin: at,
      "X-Forwarded-For": claimed,
    },
    body: JSON.stringify(body),
  });
const codeFor = (phoneNumber: string) =>
  sent
    .findLast((line) => line.includes(phoneNumber))
    ?.split(": ")[1]
    ?.replaceAll(" ", "");

it("signs thirty people of one network in within the same minute", async () => {
  const numbers = Array.from({ length: 30 }, (_, index) => `+1212555${1000 + index}`);
  const answers = await Promise.all(
    numbers.map(async (phoneNumber) => {
      await signIn("send-otp", { phoneNumber }, "198.51.100.7");
      return signIn("verify", { phoneNumber, code: codeFor(phoneNumber) }, "198.51.100.7");
    }),
  );
  expect(answers.filter(({ ok }) => !ok)).toEqual([]);
});

it("keeps nobody from their token, however often others of the same network ask", async () => {
  const ask = () => fetch(`${address}/api/auth/token`).then(({ status }) => status);
  const answers = await Promise.all(Array.from({ length: 200 }, ask));
  expect(new Set(answers)).toEqual(new Set([401]));
});

it("sends a longer code where somebody guesses, whatever addresses the guesses claim to come from", async () => {
  const phoneNumber = "+12125550177";
  const enter = async (code: string | undefined, claimed: string) => {
    const answer = await signIn("verify", { phoneNumber, code }, claimed);
    return answer.ok ? "signed in" : ((await answer.json()) as { code: string }).code;
  };
  await signIn("send-otp", { phoneNumber }, "203.0.113.99");
  const usual = codeFor(phoneNumber);
  const wrong = usual === "0000" ? "0001" : "0000";
  for (let guess = 0; guess < 10; guess++)
    expect(await enter(wrong, `203.0.113.${guess}`)).toBe("INVALID_OTP");
  expect(await enter(usual, "203.0.113.10")).toBe("OTP_EXPIRED");

  await signIn("send-otp", { phoneNumber }, "203.0.113.99");
  const long = codeFor(phoneNumber) ?? "";
  expect(long).toMatch(/^\d{12}$/);
  expect(await enter(long.slice(0, 4), "203.0.113.99")).toBe("LONG_OTP_INCOMPLETE");
  expect(await enter(long, "203.0.113.99")).toBe("signed in");
  expect(await enter(long, "203.0.113.99")).toBe("OTP_NOT_FOUND");
});

it("keeps an account at its number, which may have another owner one day", async () => {
  const [former, next] = ["+12125550181", "+12125550182"];
  await signIn("send-otp", { phoneNumber: former }, "");
  const signedIn = await signIn("verify", { phoneNumber: former, code: codeFor(former) }, "");
  await signIn("send-otp", { phoneNumber: next }, "");
  const ways = {
    "phone-number/verify": { phoneNumber: next, code: codeFor(next), updatePhoneNumber: true },
    "update-user": { phoneNumber: null },
  };
  for (const [path, body] of Object.entries(ways)) {
    const answer = await fetch(`${address}/api/auth/${path}`, {
      method: "POST",
      headers: {
        "Content-Type": "application/json",
        Origin: address,
        Authorization: `Bearer ${signedIn.headers.get("set-auth-token")}`,
      },
      body: JSON.stringify(body),
    });
    expect(answer.status, path).toBe(400);
  }
});

it("keeps nothing of numbers for which somebody only asks for a code", async () => {
  for (const phoneNumber of ["+12125550183", "+4930123456"])
    await signIn("send-otp", { phoneNumber }, "203.0.113.99");
  expect(service.db.prepare("SELECT * FROM verification").all()).toEqual([]);
});

it("behind a proxy, knows who guesses, from all the networks of a home", async () => {
  const guarded = await startService({
    port: 0,
    folder: join(folder, "behind-a-proxy"),
    development: false,
    code: "4242",
    proxies: ["127.0.0.1", "::1"],
    say: () => {},
  });
  const at = `http://localhost:${guarded.port}`;
  const enter = async (phoneNumber: string, code: string, from: string) => {
    await signIn("send-otp", { phoneNumber }, from, at);
    return (await signIn("verify", { phoneNumber, code }, from, at)).ok;
  };
  for (let guess = 0; guess < 40; guess++)
    await enter(`+1212555${2000 + guess}`, "0000", `2001:db8:7:${guess}::1`);
  expect(await enter("+12125550179", "4242", "2001:db8:7:99::1")).toBe(false);
  expect(await enter("+12125550180", "4242", "2001:db8:8::1")).toBe(true);
  await guarded.close();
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

it.each(["//", "/constructor", "/ws", "/line"])("outlives nonsense sent to a socket at %s", async (path) => {
  const socket = connect(service.port, "localhost");
  socket.on("error", () => {});
  socket.write(upgradeRequest(path, "made-up"));
  await new Promise((done) => socket.once("data", done));
  socket.write(Buffer.alloc(64, 0xff));
  await new Promise((done) => socket.once("close", done).resume());
  expect((await fetch(`${address}/api/v1/health`)).ok).toBe(true);
});

it("plays recordings without keeping others waiting", async () => {
  const start = performance.now();
  const recordings = Array.from({ length: 60 }, (_, index) =>
    fetch(`${address}/recordings/voice-${index % 4}-${120 - index}.wav`),
  );
  expect((await fetch(`${address}/api/v1/health`)).ok).toBe(true);
  const longest = await (await recordings[0])?.arrayBuffer();
  expect(longest?.byteLength).toBe(44 + 120 * 11_025);
  await Promise.all(recordings);
  expectPrompt(start, "recordings");
  expect((await fetch(`${address}/recordings/constructor`)).status).toBe(404);
});

it("heeds nobody who asks a thousand times in one breath", async () => {
  const socket = connect(service.port, "localhost");
  const closed = once(
    socket.on("error", () => {}),
    "close",
  );
  socket.resume().write("GET /help HTTP/1.1\r\nHost: localhost\r\n\r\n".repeat(1000));
  await closed;
  expect(socket.bytesRead).toBeLessThan(10_000);
  expect((await fetch(`${address}/help`)).ok).toBe(true);
});

it("answers the next request of a connection after it has refused a large one", async () => {
  const agent = new Agent({ keepAlive: true, maxSockets: 1 });
  const ask = async (method: string, path: string, body = "") => {
    const asked = request(address + path, { agent, method, headers: { "Content-Length": body.length } });
    const [answer] = (await once(asked.end(body), "response")) as [IncomingMessage];
    await once(answer.resume(), "end");
    return [answer.statusCode, asked.reusedSocket];
  };
  expect(await ask("PUT", "/api/v1/contacts", " ".repeat(600_000))).toEqual([401, false]);
  expect(await ask("GET", "/help")).toEqual([200, true]);
  agent.destroy();
});

it("reads no endless request", async () => {
  const answer = await fetch(`${address}/api/v1/analytics/batch`, {
    method: "POST",
    body: " ".repeat(2 * 1024 * 1024),
  });
  expect(answer.status).toBe(413);
});
