import { randomUUID } from "node:crypto";
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import type { LineAnswer, LineEvent, LineMethod } from "#/src/platform/rtc/line-protocol";
import { startTestService, type TestService } from "./testing";

const DAY_MS = 24 * 3600 * 1000;

let service: TestService;

beforeAll(async () => {
  vi.useFakeTimers({
    shouldAdvanceTime: true,
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"],
  });
  service = await startTestService();
});
afterAll(async () => {
  await service.close();
  vi.useRealTimers();
});

/** A phone's line without the app: a socket that sends and confirms messages. */
async function openLine(token: string) {
  const socket = new WebSocket(`${service.address.replace("http", "ws")}/line`, [`Bearer_${token}`]);
  const heard: (LineAnswer | LineEvent)[] = [];
  socket.on("message", (data) => {
    const message = JSON.parse(String(data));
    if (!("ready" in message || "ping" in message)) heard.push(message);
    else socket.send(JSON.stringify({ heard: heard.length }));
  });
  await new Promise((done) => socket.on("open", done));
  socket.send(JSON.stringify({ line: randomUUID(), heard: 0 }));
  let id = 0;
  return {
    socket,
    states: () => heard.flatMap((each) => ("event" in each && each.event === "state" ? each.data.state : [])),
    async ask(method: LineMethod, params: object) {
      const asked = ++id;
      socket.send(JSON.stringify({ id: asked, method, params }));
      const answerOf = () => heard.find((each) => "id" in each && each.id === asked) as LineAnswer;
      await vi.waitFor(() => expect(answerOf()).toBeDefined());
      expect(answerOf().error).toBeUndefined();
    },
  };
}

it("carries calls on a full disk, and a phone that vanishes ends nobody else's", async () => {
  const [one, other] = [await service.steer.newUser(), await service.steer.newUser()];
  const session = await service.openSession(one.phoneNumber);
  const lost = await openLine(await service.signIn(other.phoneNumber));
  await lost.ask("start", { callId: randomUUID(), to: "+19175550142" });
  await vi.waitFor(() => expect(lost.states()).toContain("connected"), 10_000);

  service.fillDisk();
  const unwritten = vi.spyOn(console, "error").mockReturnValue();
  // The session is due to be prolonged, which can't be written either.
  vi.setSystemTime(Date.now() + 2 * DAY_MS);
  const answer = await fetch(`${service.address}/api/auth/token`, {
    headers: { Authorization: `Bearer ${session}` },
  });
  const { token } = (await answer.json()) as { token: string };
  const line = await openLine(token);
  const callId = randomUUID();
  await line.ask("start", { callId, to: "911" });
  await vi.waitFor(() => expect(line.states()).toContain("connected"), 10_000);

  lost.socket.terminate();
  for (let second = 0; second < 20; second++) {
    await vi.advanceTimersByTimeAsync(1000);
    // This takes real time, in which the other phone can answer the service's pings.
    expect((await fetch(`${service.address}/api/v1/health`)).ok).toBe(true);
  }
  expect(unwritten).toHaveBeenCalled();
  expect(line.states()).not.toContain("ended");
  await line.ask("end", { callId });
  expect(line.states()).toContain("ended");
}, 30_000);
