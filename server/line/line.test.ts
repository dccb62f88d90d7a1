import { randomUUID } from "node:crypto";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { CallEndReason, CallError } from "#/src/platform/rtc/contract";
import type { LineEvent, LineEvents, LineMethod, LineMethods } from "#/src/platform/rtc/line-protocol";
import type { Call } from "./call";
import { Line, type LineHost } from "./line";

const FRIEND = "+19175550142";
const CLINIC = "+13125550107";

let line: Line;
let events: LineEvent[];
let finished: Call[];
const user = {
  id: "user-1",
  number: "+12125550150",
  language: "en-US",
  voice: { speaks: false, transcribed: false, shownNumber: "+12025550150" },
  hidesBadLanguage: false,
};

beforeEach(() => {
  vi.useFakeTimers();
  events = [];
  finished = [];
  const host: LineHost = {
    tell: (event) => events.push(event),
    steerable: true,
    dialCode: (code) => code,
    user: () => user,
    isBlocked: (number) => number === "+18885550166",
    incoming: () => {},
    opened: () => {},
    finished: (call) => finished.push(call),
  };
  line = new Line(host);
});
afterEach(() => vi.useRealTimers());

function request<Method extends LineMethod>(method: Method, params: Parameters<LineMethods[Method]>[0]) {
  const answer = line.answer({ id: 1, method, params });
  if (answer.error) throw new Error(answer.error);
  return answer.result as ReturnType<LineMethods[Method]>;
}

const of = <Name extends keyof LineEvents>(name: Name) =>
  events.filter(({ event }) => event === name).map(({ data }) => data as LineEvents[Name]);
const states = () => of("state").map(({ state }) => state);
const spoken = () =>
  of("caption")
    .filter(({ segment }) => segment.isFinal)
    .map(({ segment }) => segment.text);

function start(to: string): string {
  const callId = randomUUID();
  request("start", { callId, to });
  return callId;
}

function chat(callId: string, text: string): string {
  const messageId = randomUUID();
  request("chat", { callId, messageId, text });
  return messageId;
}

const press = (callId: string, digit: string) => request("tone", { callId, messageId: randomUUID(), digit });

async function connected(to = FRIEND) {
  const callId = start(to);
  await vi.advanceTimersByTimeAsync(4000);
  return callId;
}

it("carries a call from the first ring to the end", async () => {
  const callId = await connected();
  expect(states()).toEqual(["initiating", "ringing", "connecting", "connected"]);
  await vi.advanceTimersByTimeAsync(5000);
  const captions = of("caption").map(({ segment }) => segment);
  expect(
    new Set(captions.filter(({ text }) => text.startsWith("Hi,")).map(({ segmentId }) => segmentId)).size,
  ).toBe(1);
  expect(captions[0]?.sender).toMatch(/^sip_\+19175550142_/);

  request("end", { callId });
  expect(of("state").at(-1)).toMatchObject({ state: "ended", endReason: "user" });
  expect(finished.map(({ id, seconds }) => ({ id, seconds }))).toEqual([{ id: callId, seconds: 5 }]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(states().at(-1)).toBe("ended");
});

it("gives no phone more than a phone can use", async () => {
  const callId = await connected();
  const many = (ask: () => unknown) => () => Array.from({ length: 1000 }, ask);
  expect(many(() => request("invite", { callId, to: CLINIC }))).toThrow("Too many people on the call");
  expect(many(() => chat(callId, "Hello"))).toThrow("Too many messages at once");
  expect(many(() => start(CLINIC))).toThrow("Too many calls at once");
});

it("puts calls for help through, with and without the calling code", () => {
  start("+1911");
  vi.advanceTimersByTime(1000);
  expect(of("state").at(-1)).toMatchObject({ state: "ringing", number: "911" });
});

it("reads out and answers everything that is typed, however fast it comes", async () => {
  const callId = await connected();
  const ids = ["Hi Maya!", "Is it raining?", "Where are you?"].map((text) => chat(callId, text));
  await vi.advanceTimersByTimeAsync(20_000);
  expect(of("message").map(({ messageId }) => messageId)).toEqual(ids);
  expect(spoken().join(" ")).toMatch(/cleared up.*station/);
  chat(callId, "bye");
  await vi.advanceTimersByTimeAsync(10_000);
  expect(of("state").at(-1)).toMatchObject({ state: "ended", endReason: "none" });
});

it("waits for somebody who types, and no longer once they have taken their text back", async () => {
  const callId = await connected();
  const nudge = "Is anybody there?";
  await vi.advanceTimersByTimeAsync(5000);
  for (let text = "H"; text.length < 20; text += "m") {
    request("typing", { callId, text });
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(spoken()).not.toContain(nudge);
  request("typing", { callId, text: "" });
  await vi.advanceTimersByTimeAsync(3000);
  expect(spoken()).toContain(nudge);
});

it("leads through a phone menu by tones", async () => {
  const callId = await connected(CLINIC);
  press(callId, "3");
  await vi.advanceTimersByTimeAsync(10_000);
  expect(spoken().join(" ")).toContain("lakeside-clinic.example");
  press(callId, "0");
  await vi.advanceTimersByTimeAsync(15_000);
  expect(spoken().at(-1)).toBe("How can I help you?");
});

it("puts a second call through, swaps, and resumes", async () => {
  const first = await connected();
  line.steer({ do: "call-in", number: CLINIC });
  const second = of("state").at(-1)?.callId ?? "";
  request("answer", { callId: second });
  await vi.advanceTimersByTimeAsync(1000);
  request("resume", { callId: first });
  expect(of("hold")).toEqual([
    { callId: first, onHold: true },
    { callId: second, onHold: true },
    { callId: first, onHold: false },
  ]);
});

it("comes back from hold with everybody, also with who has joined meanwhile", async () => {
  const callId = await connected();
  const third = "+14165550188";
  request("invite", { callId, to: third });
  await vi.advanceTimersByTimeAsync(5000);
  request("invite", { callId, to: CLINIC });
  request("hold", { callId });
  await vi.advanceTimersByTimeAsync(10_000);
  events = [];
  request("resume", { callId });
  await vi.advanceTimersByTimeAsync(20_000);
  const speakers = of("caption").map(({ segment }) => segment.sender.split("_")[1]);
  expect(new Set(speakers)).toEqual(new Set([FRIEND, CLINIC, third]));
});

it("brings others in and lets them go", async () => {
  const callId = await connected();
  request("invite", { callId, to: "+14165550188" });
  const latest = () =>
    of("participants")
      .at(-1)
      ?.participants.map(({ state, sipCallStatus }) => [state, sipCallStatus]);
  expect(latest()?.[1]).toEqual(["joining", "dialing"]);
  await vi.advanceTimersByTimeAsync(3000);
  expect(latest()?.[1]).toEqual(["active", "active"]);
  line.steer({ do: "leave", number: "+14165550188" });
  expect(latest()?.[1]).toEqual(["active", "hangup"]);

  request("invite", { callId, to: "+14165550188" });
  await vi.advanceTimersByTimeAsync(3000);
  line.steer({ do: "leave", number: "+14165550188" });
  expect(latest()?.[2]).toEqual(["active", "hangup"]);
});

it("goes on with whoever is still being called when the other side hangs up", async () => {
  const callId = await connected();
  chat(callId, "bye");
  await vi.advanceTimersByTimeAsync(1500);
  request("invite", { callId, to: "911" });
  await vi.advanceTimersByTimeAsync(10_000);
  const parties = of("participants")
    .at(-1)
    ?.participants.map(({ sipCallStatus }) => sipCallStatus);
  expect([of("state").at(-1)?.state, parties]).toEqual(["connected", ["hangup", "active"]]);
});

it("reports another language than the call's, and when it is over", async () => {
  const callId = await connected("+17872340155");
  await vi.advanceTimersByTimeAsync(3000);
  chat(callId, "Can we speak English?");
  await vi.advanceTimersByTimeAsync(9000);
  expect(of("language")).toEqual([
    { callId, tag: "es-US", detected: true },
    { callId, tag: "es-US", detected: false },
  ]);
});

it("fails as it is told to", async () => {
  line.steer({ do: "fail-start", error: CallError.RateLimited });
  expect(() => start(FRIEND)).toThrow(CallError.RateLimited);
  expect(() => start("12")).toThrow(CallError.InvalidPhoneNumber);

  line.steer({ do: "end-unanswered", reason: CallEndReason.Timeout });
  await connected();
  expect(of("state").at(-1)).toMatchObject({ state: "ended", endReason: "timeout" });

  const callId = await connected();
  line.steer({ do: "reject", method: "language" });
  expect(() => request("language", { callId, tag: "fr-CA" })).toThrow("Rejected");
  expect(() => request("language", { callId, tag: "fr-CA" })).not.toThrow();
  expect(() => line.steer({ do: "call-in", number: "+18885550166" })).toThrow("blocks");
});

it("reads out what was sent, though the user has hung up", async () => {
  const callId = await connected();
  const lastWords = ["Meet me at the north gate.", "Goodbye!"].map((text) => chat(callId, text));
  request("end", { callId });
  expect(of("state").at(-1)).toMatchObject({ state: "ended", endReason: "user" });
  await vi.advanceTimersByTimeAsync(5000);
  expect(of("message")).toEqual(lastWords.map((messageId) => ({ callId, messageId, status: "completed" })));
});

it("says of a message that nobody will hear it, once the other side is gone", async () => {
  const callId = await connected();
  const messageId = chat(callId, "Are you still there?");
  line.steer({ do: "hang-up" });
  expect(of("message")).toEqual([{ callId, messageId, status: "failed" }]);
});

it("lets nobody ring while the user waits for help or has it on the line", async () => {
  line.steer({ do: "call-in", number: CLINIC });
  const callId = start("911");
  line.steer({ do: "call-in", number: FRIEND });
  await vi.advanceTimersByTimeAsync(4000);
  line.steer({ do: "call-in", number: FRIEND });
  expect(finished.map(({ options }) => options.number)).toEqual([CLINIC, FRIEND, FRIEND]);
  expect(states().filter((state) => state === "ringing")).toHaveLength(2);
  request("end", { callId });
  line.steer({ do: "call-in", number: FRIEND });
  expect(of("state").at(-1)).toMatchObject({ state: "ringing", number: FRIEND });
});

it("lets help call back at any time, and others ring while it does", () => {
  const ringing = () => of("state").flatMap(({ state, number }) => (state === "ringing" ? [number] : []));
  line.steer({ do: "call-in", number: "911" });
  line.steer({ do: "call-in", number: FRIEND });
  const callId = start("911");
  line.steer({ do: "call-in", number: "911" });
  expect(ringing()).toEqual(["911", FRIEND, "911"]);
  expect(finished.map(({ options }) => options.number)).toEqual([FRIEND]);
  request("end", { callId });
});

it("says what a tester tells it to, though a typed text is heard in that moment", async () => {
  const callId = await connected();
  chat(callId, "Hi Maya!");
  await vi.advanceTimersByTimeAsync(300);
  line.steer({ do: "say", text: "The train is late." });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(spoken()).toContain("The train is late.");
});

it("softens what is said for those who want it", async () => {
  user.hidesBadLanguage = true;
  await connected();
  line.steer({ do: "say", text: "Hello, what the hell is that shell?" });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(spoken()).toContain("Hello, what the h*** is that shell?");
  user.hidesBadLanguage = false;
});
