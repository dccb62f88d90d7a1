import { createVerify, generateKeyPairSync } from "node:crypto";
import { once } from "node:events";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import { SEED } from "./seed";
import { startTestService, type TestService } from "./testing";

const CALLER = "+19175550142";
const folder = mkdtempSync(join(tmpdir(), "mavu-pushes-"));
const keys = generateKeyPairSync("rsa", { modulusLength: 2048 });
const online = fetch;
let service: TestService;

interface Sent {
  message: { token: string; data: Record<string, string>; android: object };
}
const sent: Sent["message"][] = [];
const signedBy: boolean[] = [];

/** Plays the part of Firebase that a sender of pushes needs. */
async function firebase(url: string, { body, headers }: RequestInit): Promise<Response> {
  if (url === "https://token.example/") {
    const [head, claims, signature = ""] =
      new URLSearchParams(String(body)).get("assertion")?.split(".") ?? [];
    const check = createVerify("RSA-SHA256").update(`${head}.${claims}`);
    signedBy.push(check.verify(keys.publicKey, signature, "base64url"));
    return Response.json({ access_token: "an-hour" });
  }
  expect(url).toBe("https://fcm.googleapis.com/v1/projects/mavu-test/messages:send");
  expect(headers).toMatchObject({ Authorization: "Bearer an-hour" });
  sent.push((JSON.parse(String(body)) as Sent).message);
  return Response.json({});
}

beforeAll(async () => {
  const pushAccount = join(folder, "account.json");
  const private_key = keys.privateKey.export({ type: "pkcs8", format: "pem" });
  const account = { project_id: "mavu-test", client_email: "sender@mavu.example", private_key };
  writeFileSync(pushAccount, JSON.stringify({ ...account, token_uri: "https://token.example/" }));
  vi.stubGlobal("fetch", (url: string, init: RequestInit = {}) =>
    url.startsWith("https:") ? firebase(url, init) : online(url, init),
  );
  service = await startTestService({ pushAccount });
});
afterAll(async () => {
  await service.close();
  vi.unstubAllGlobals();
  rmSync(folder, { recursive: true, force: true });
});

it("wakes a phone whose app doesn't run, and tells it of a call that was missed", async () => {
  const token = await service.signIn(SEED.user.phoneNumber);
  const device = { device_uid: "phone-1", name: "Pixel", system: "android", fcm_token: "phone-1-push" };
  await service.api(token, "PUT", "/devices", device);

  await service.steer.line(SEED.user.phoneNumber, { do: "call-in", number: CALLER, displayName: "Maya" });
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  expect(sent[0]).toMatchObject({
    token: "phone-1-push",
    data: { title: "Maya", channelId: "incoming-calls", categoryId: "incoming_call" },
    android: { priority: "HIGH", ttl: "30s" },
  });

  // A stop of the service also ends the call, which nobody has answered.
  await service.restart();
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  const [ringing, missed] = sent.map(({ data }) => JSON.parse(data.body ?? "{}"));
  const news = { type: "missed_call", origin: "quendo-backend", number: CALLER, callSid: ringing.callId };
  expect(missed).toEqual(news);
  expect(signedBy).toEqual([true]);
});

it("tells of a missed call by a push if the phone fell silent before it could hear of it", async () => {
  const token = await service.signIn(SEED.user.phoneNumber);
  const phone = new WebSocket(`${service.address.replace("http", "ws")}/line`, [`Bearer_${token}`]);
  await once(phone, "open");
  phone.send(JSON.stringify({ line: "frozen", heard: 0 }));
  await once(phone, "message");
  sent.length = 0;
  await service.steer.line(SEED.user.phoneNumber, { do: "call-in", number: CALLER });
  await service.steer.line(SEED.user.phoneNumber, { do: "hang-up" });
  const missed = { data: { title: "Missed call" } };
  await vi.waitFor(() => expect(sent).toMatchObject([missed]), { timeout: 20_000 });
  phone.terminate();
});
