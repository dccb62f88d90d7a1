import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import { type Network, startNetwork } from "#/harness/network";
import type { MavuRtc } from "#/src/platform/rtc/contract";
import { SEED } from "../seed";
import { startTestService, type TestService } from "../testing";

vi.setConfig({ testTimeout: 60_000, hookTimeout: 60_000 });

const FRIEND = "+19175550142";
const realInterval = setInterval;
const stopInterval = clearInterval;

let clock: ReturnType<typeof setInterval>;
let service: TestService;
let network: Network;
let token: string;
let rtc: MavuRtc;
let closeApp: (() => void) | undefined;
/** What the phone was told, with the time in seconds. */
let told: { at: number; what: string }[];

const now = () => Date.now() / 1000;
const pass = (seconds: number) => new Promise<void>((done) => setTimeout(done, seconds * 1000));
const call = (to: string) => rtc.startCall(token, to, { type: "relay", origin: "in-app" });
const steer = (
  ...action: Parameters<TestService["steer"]["line"]> extends [string, infer Action] ? [Action] : never
) => service.steer.line(SEED.user.phoneNumber, ...action);
const whats = () => told.map(({ what }) => what);

/** Waits until `check` is true and answers how many seconds that took. Fails after `most` seconds. */
async function until(check: () => unknown, most: number): Promise<number> {
  const began = now();
  while (!check()) {
    if (now() - began > most) throw new Error(`Not within ${most} s: ${check}\n${whats().join("\n")}`);
    await pass(0.05);
  }
  return now() - began;
}

/** The app as it starts on the phone. */
async function startApp(): Promise<void> {
  closeApp?.();
  vi.resetModules();
  rtc = (await import("#/src/platform/rtc")).MavuRtc;
  const { setServiceTokenSource } = await import("#/src/platform/rtc/service-token");
  const tell = (what: string) => told.push({ at: now(), what });
  rtc.onCallStateChanged((id, state) => tell(`${rtc.getCall(id)?.otherSideNumber} ${state}`));
  rtc.onTranscriptionReceived((_id, text, _sender, _segment, isFinal) => isFinal && tell(text));
  rtc.onMessageStatusChanged(({ status }) => tell(`message ${status}`));
  // Without a microphone, the app isn't told of an incoming call, so tests look whether the phone rings.
  const { useRingerStore } = await import("#/src/platform/rtc/ringer");
  useRingerStore.subscribe(({ ringing }) => ringing.length > 0 && tell("rings"));
  rtc.setCallsEnabled(true);
  setServiceTokenSource(async () => token);
  closeApp = () => setServiceTokenSource(null);
  await pass(1);
}

async function connected(to = FRIEND): Promise<string> {
  const { callId } = await call(to);
  await until(() => rtc.getCall(callId)?.state === "connected", 8);
  await steer({ do: "quiet", on: true });
  await pass(3);
  return callId;
}

beforeEach(async () => {
  told = [];
  // The clock runs fast, so that a quarter of an hour of calls takes about a minute.
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date", "performance"],
  });
  clock = realInterval(() => vi.advanceTimersByTime(25), 2);
  service = await startTestService();
  network = await startNetwork(service.address);
  token = await service.signIn(SEED.user.phoneNumber);
  // Node ends if a socket has an error and nothing listens to it.
  const Socket = class extends WebSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols);
      this.on("error", () => {});
    }
  };
  vi.stubGlobal("WebSocket", Socket);
  // A ringing call vibrates, and looks for `window.navigator` to do so.
  vi.stubGlobal("window", { navigator: {} });
  vi.stubEnv("EXPO_PUBLIC_API_URL", network.address);
  await startApp();
});
afterEach(async () => {
  closeApp?.();
  network.close();
  await service.close();
  stopInterval(clock);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

const drills: Record<string, () => Promise<void>> = {
  "911 rings within seconds, though the idle line had died": async () => {
    await pass(70);
    network.silence();
    void call("911");
    await until(() => whats().includes("911 ringing"), 6);
  },
  "911 that answers during a break is connected after it": async () => {
    await call("911");
    await until(() => whats().includes("911 ringing"), 3);
    network.cut();
    await pass(9.5);
    network.mend();
    await until(() => whats().includes("911 connected"), 3);
    await until(() => whats().some((what) => what.startsWith("What is the address")), 6);
  },
  "911 is heard within seconds on a line that has turned very slow, and stays on it": async () => {
    await pass(30);
    network.slow(3000);
    const { callId } = await call("911");
    await until(() => whats().includes("911 connected"), 5);
    await pass(20);
    expect(rtc.getCall(callId)?.state).toBe("connected");
  },
  "911 is heard on a network that was very slow from the start": async () => {
    network.slow(4000);
    await startApp();
    await pass(30);
    await call("911");
    await until(() => whats().includes("911 connected"), 5);
  },
  "a start without a network has failed after ten seconds, and doesn't ring later": async () => {
    network.cut();
    await pass(0.1);
    const began = now();
    expect(await call("911")).toMatchObject({ error: "network-error" });
    expect(now() - began).toBeLessThan(11);
    network.mend();
    await pass(8);
    expect(whats()).not.toContain("911 ringing");
  },
  "911 after a tunnel doesn't wait for an attempt that began in it": async () => {
    network.cut();
    await pass(17);
    network.mend();
    network.slow(60_000);
    await pass(17);
    network.slow(0);
    expect(await call("911")).toMatchObject({ error: "none" });
  },
  "a call that the phone never heard of is over at the other end": async () => {
    network.silence("phone");
    void call("911");
    await pass(0.3);
    network.cut();
    await pass(18);
    const { body } = await service.api<{ calls: object[] }[]>(token, "GET", "/calls/recent");
    expect(body[0]).toMatchObject({ phone_number: "911" });
    await expect(steer({ do: "say", text: "Hello?" })).rejects.toThrow();
    network.mend();
    await pass(5);
    expect(whats()).not.toContain("911 connected");
  },
  "a call that dies silently is back within seconds, with the words of the gap": async () => {
    await connected();
    network.silence();
    const began = now();
    await steer({ do: "say", text: "Are you still there?" });
    await until(() => whats().includes("Are you still there?"), 9);
    expect(now() - began).toBeLessThan(9);
  },
  "a message whose receipt is lost is heard once": async () => {
    const callId = await connected();
    network.silence("phone");
    await rtc.sendChatMessage(callId, "Send me 20 dollars.");
    await pass(0.5);
    network.cut();
    await pass(2);
    network.mend();
    await until(() => whats().includes("message completed"), 5);
    await pass(5);
    expect(whats().filter((what) => what.startsWith("message"))).toEqual(["message completed"]);
  },
  "hanging up takes no network, and ends the call that was meant": async () => {
    const callId = await connected();
    network.cut();
    const began = now();
    await rtc.endCall(callId);
    expect(now() - began).toBeLessThan(0.5);
    expect(rtc.getCall(callId)?.state).toBe("ended");
    const next = call("911");
    await pass(3);
    network.mend();
    await next;
    await until(() => whats().includes("911 connected"), 8);
  },
  "a caller waits for a phone that sleeps, and rings once it is awake": async () => {
    closeApp?.();
    await pass(1);
    await steer({ do: "call-in", number: FRIEND });
    await pass(20);
    await startApp();
    await until(() => whats().includes("rings"), 1);
  },
  "a caller who waited longer than the phone rings again": async () => {
    await steer({ do: "call-in", number: FRIEND });
    await until(() => whats().includes("rings"), 2);
    network.cut();
    await until(() => whats().includes(`${FRIEND} ended`), 17);
    told = [];
    network.mend();
    await until(() => whats().includes("rings"), 14);
  },
  "a caller who was declined in a tunnel waits no longer once it is over": async () => {
    await steer({ do: "call-in", number: FRIEND });
    await until(() => whats().includes("rings"), 2);
    network.cut();
    const { useRingerStore } = await import("#/src/platform/rtc/ringer");
    useRingerStore.getState().ringing[0]?.decline();
    await pass(17);
    told = [];
    network.mend();
    await __phone.line.quiet();
    await pass(1);
    await expect(steer({ do: "say", text: "Hello?" })).rejects.toThrow();
    expect(whats()).not.toContain("rings");
  },
  "a caller whom a dead line didn't announce rings once it is back": async () => {
    await pass(70);
    network.silence();
    await steer({ do: "call-in", number: FRIEND });
    await pass(10);
    await startApp();
    await until(() => whats().includes("rings"), 1);
  },
};
it.each(Object.keys(drills))("%s", (drill) => drills[drill]?.());
