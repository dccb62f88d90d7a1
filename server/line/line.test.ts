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

async function connected(to = FRIEND) {
  const { callId } = request("start", { to });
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

it("puts calls for help through, with and without the calling code", () => {
  request("start", { to: "+1911" });
  vi.advanceTimersByTime(1000);
  expect(of("state").at(-1)).toMatchObject({ state: "ringing", number: "911" });
});

it("reads out and answers everything that is typed, however fast it comes", async () => {
  const callId = await connected();
  const ids = ["Hi Maya!", "Is it raining?", "Where are you?"].map(
    (text) => request("chat", { callId, text }).messageId,
  );
  await vi.advanceTimersByTimeAsync(20_000);
  expect(of("message").map(({ messageId }) => messageId)).toEqual(ids);
  expect(spoken().join(" ")).toMatch(/cleared up.*station/);
  request("chat", { callId, text: "bye" });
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
  request("tone", { callId, digit: "3" });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(spoken().join(" ")).toContain("lakeside-clinic.example");
  request("tone", { callId, digit: "0" });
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
});

it("reports another language than the call's, and when it is over", async () => {
  const callId = await connected("+17872340155");
  await vi.advanceTimersByTimeAsync(3000);
  request("chat", { callId, text: "Can we speak English?" });
  await vi.advanceTimersByTimeAsync(9000);
  expect(of("language")).toEqual([
    { callId, tag: "es-US", detected: true },
    { callId, tag: "es-US", detected: false },
  ]);
});

it("remembers what was said after a caption", async () => {
  const callId = await connected();
  line.steer({ do: "quiet", on: true });
  await vi.advanceTimersByTimeAsync(5000);
  const last = of("caption").at(-1)?.segment.segmentId;
  line.steer({ do: "say", text: "Are you still there?" });
  await vi.advanceTimersByTimeAsync(5000);
  expect(request("history", { callId, after: last }).map(({ text }) => text)).toContain(
    "Are you still there?",
  );
});

it("fails as it is told to", async () => {
  line.steer({ do: "fail-start", error: CallError.RateLimited });
  expect(() => request("start", { to: FRIEND })).toThrow(CallError.RateLimited);
  expect(() => request("start", { to: "12" })).toThrow(CallError.InvalidPhoneNumber);

  line.steer({ do: "end-unanswered", reason: CallEndReason.Timeout });
  await connected();
  expect(of("state").at(-1)).toMatchObject({ state: "ended", endReason: "timeout" });

  const callId = await connected();
  line.steer({ do: "reject", method: "language" });
  expect(() => request("language", { callId, tag: "fr-CA" })).toThrow("Rejected");
  expect(() => request("language", { callId, tag: "fr-CA" })).not.toThrow();
  expect(() => line.steer({ do: "call-in", number: "+18885550166" })).toThrow("blocks");
});

it("ends the call in set-up when none is named", () => {
  const { callId } = request("start", { to: FRIEND });
  expect(request("end", { callId: "" })).toEqual({ callId, endReason: "user" });
});

it("softens what is said for those who want it", async () => {
  user.hidesBadLanguage = true;
  await connected();
  line.steer({ do: "say", text: "Hello, what the hell is that shell?" });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(spoken()).toContain("Hello, what the h*** is that shell?");
  user.hidesBadLanguage = false;
});
