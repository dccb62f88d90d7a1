import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import { SEED } from "./seed";
import { startTestService, type TestService } from "./testing";

let service: TestService;
let token: string;

beforeAll(async () => {
  service = await startTestService();
  token = await service.signIn(SEED.user.phoneNumber);
});
afterAll(() => service.close());

/** A phone's heartbeat: what it heard, and how it was closed. */
async function listen(withToken: string, deviceUid: string) {
  const heard: string[] = [];
  const protocol = `Bearer_${withToken}`;
  const socket = new WebSocket(`${service.address.replace("http", "ws")}/ws`, [protocol]);
  const closed = new Promise<number>((done) => socket.on("close", done));
  socket.on("message", (data) => heard.push((JSON.parse(String(data)) as { event: string }).event));
  await new Promise((done) => socket.on("open", done));
  expect(socket.protocol).toBe(protocol);
  const data = { device_id: deviceUid };
  socket.send(JSON.stringify({ id: "1", type: "event", time: "", event: "client.init", data }));
  return { heard, closed, socket };
}

it("tells a user's other phones what changed, and nobody else", async () => {
  const stranger = await service.steer.newUser();
  const [own, other, strangers] = await Promise.all([
    listen(token, "own"),
    listen(token, "other"),
    listen(await service.signIn(stranger.phoneNumber), "stranger"),
  ]);
  await fetch(`${service.address}/api/v1/settings`, {
    method: "PATCH",
    headers: { Authorization: `Bearer ${token}`, "X-Quendo-Device-Uid": "own" },
    body: JSON.stringify({ block_spam_calls: true }),
  });
  await vi.waitFor(() => expect(other.heard).toEqual(["user.settings_update"]));
  await service.steer.heartbeat(SEED.user.phoneNumber, "user.support_new_reply");
  await vi.waitFor(() => expect(own.heard).toEqual(["user.support_new_reply"]));
  expect(strangers.heard).toEqual([]);
  await service.steer.closeHeartbeat(SEED.user.phoneNumber, 1012);
  expect(await own.closed).toBe(1012);
});

it("closes on a token that isn't valid", async () => {
  expect(await (await listen("forged", "own")).closed).toBe(4401);
});
