import { afterAll, beforeAll, it, vi } from "vitest";
import type { WebSocket } from "ws";
import { PLAYED_HOST } from "#/harness/line-host";
import { type Chance, oneOf, playStories, Story, VirtualTime } from "#/harness/stories";
import { type End, type ServiceSocket, VirtualNetwork } from "#/harness/virtual-network";
import type { NetworkState } from "#/src/platform/network/contract";
import { onReport } from "#/src/platform/report";
import type { MavuRtc } from "#/src/platform/rtc/contract";
import { LineConnection } from "#/src/platform/rtc/line-connection";
import { LINE_PROTOCOL_PREFIX, LINE_START_MS, LINE_UNAUTHORIZED } from "#/src/platform/rtc/line-protocol";
import { createRtc } from "#/src/platform/rtc/phone";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { setServiceTokenSource } from "#/src/platform/rtc/service-token";
import type { Service } from "../api/context";
import { Call } from "./call";
import type { LineHost } from "./line";
import { Lines } from "./lines";

/**
 * Both ends of the line are real; the user, the others and the network do as chance wants. Whatever happens,
 * - a call rings or fails in time, and fails only on a bad network,
 * - "End Call" ends it,
 * - a call that was answered survives a break of ten seconds,
 * - phone and service soon agree on who is talking to whom,
 * - what is typed and captioned arrives once.
 */

/** Calls must survive breaks up to this long. The line waits longer, but needs time to notice them and to reconnect. */
const BREAK_MS = 10_000;
const AGREE_MS = 20_000;
const TICK_MS = 500;
const FRIEND = "+19175550142";
const CLINIC = "+13125550107";

let world: World;

const time = new VirtualTime<End>(({ owner, isTimer }) => {
  if (owner === "service") return !world.isBusy;
  // Behind other apps, a phone runs timers only during a call.
  return owner !== "phone" || !isTimer || !world.isAsleep || world.isCalling || world.calls.length > 0;
});

/** A phone, its user, the service, and what is between them. */
class World {
  readonly story: Story;
  readonly network: VirtualNetwork;
  networkType = "WIFI";
  tellNetwork = (_state: NetworkState): void => {};
  token: "good" | "late" | "missing" | "stale" = "good";

  lines: Lines | undefined;
  isBusy = false;
  /** The calls that the service has, and the ids of all that were ever answered. */
  readonly served = new Set<Call>();
  readonly answered = new Set<string>();

  rtc = {} as MavuRtc;
  isAsleep = false;
  isGone = false;
  isCalling = false;
  hungUpAt = 0;
  /** The user's second phone, and the state of its calls. */
  other: { line: LineConnection; calls: Map<string, string> } | undefined;
  readonly messages: { text: string; result?: "taken" | "refused"; timesRead: number }[] = [];
  readonly captions = { phone: new Map<string, string>(), service: new Map<string, string>() };

  /** For how long the network was away within the last twenty seconds. */
  brokenMs = 0;
  private brokenAt = 0;

  constructor(seed: number) {
    this.story = new Story(seed, time);
    this.network = new VirtualNetwork(time, this.story.chance, (...asked) => this.answer(...asked));
  }

  get calls() {
    return this.rtc.getCalls().filter(({ state }) => state !== "ended");
  }

  /** Whether the network is so slow that even a short break may end a call. */
  get isSlow(): boolean {
    return this.network.delayMs.phone + this.network.delayMs.service > 700;
  }

  write(end: End, callId: string, caption: string): void {
    this.captions[end].set(callId, `${this.captions[end].get(callId) ?? ""}${caption}\n`);
  }

  /** Counts this time as a break: a call that ends soon after may have ended because of it. */
  blame(ms: number): void {
    this.brokenMs += ms;
    this.brokenAt = time.now;
  }

  tick(): void {
    const { stalledUntil, isAway } = this.network;
    const isBroken = isAway || this.isBusy || !this.lines || time.now < stalledUntil || this.token !== "good";
    if (isBroken) this.blame(this.isSlow ? BREAK_MS : TICK_MS);
    else if (time.now > this.brokenAt + 2 * BREAK_MS) this.brokenMs = 0;
    if (isBroken || this.isSlow || this.isAsleep) this.story.forgive();
  }

  /** The phone has to connect again. That takes a moment, and on a slow network it may take too long for a call. */
  interrupt(): void {
    this.story.forgive();
    if (this.isSlow) this.blame(BREAK_MS);
  }

  private answer(socket: ServiceSocket, protocol: string): void {
    if (this.lines) socket.open();
    if (protocol !== `${LINE_PROTOCOL_PREFIX}good`) socket.close(LINE_UNAUTHORIZED);
    else if (this.lines) this.lines.join("user", socket as unknown as WebSocket);
    else socket.close(1006);
  }
}

vi.mock("#/src/platform/network", () => ({
  network: {
    onChange(listener: World["tellNetwork"]) {
      world.tellNetwork = listener;
    },
  },
}));
vi.mock("./host", () => ({
  hostOf: (_service: Service, _user: string, reach: LineHost & { wake(call: Call): void }): LineHost => ({
    ...PLAYED_HOST,
    ...reach,
    tell(event) {
      if (event.event === "caption") world.write("service", event.data.callId, event.data.segment.text);
      if (event.event === "state" && event.data.state === "connected") world.answered.add(event.data.callId);
      reach.tell(event);
    },
    incoming: reach.wake,
    opened(call) {
      world.served.add(call);
      world.captions.service.delete(call.id);
    },
    finished: (call) => world.served.delete(call),
  }),
}));

function startService(): void {
  const service = { pushes: { send: () => time.after(1000, push, "phone") } };
  world.lines ??= new Lines(service as unknown as Service);
}

function stopService(): void {
  world.lines?.close();
  world.lines = undefined;
  time.drop(({ owner, isTimer }) => owner === "service" && isTimer);
  for (const { service } of world.network.sockets) service.terminate();
}

/** Delivers a push, or tries again later while the phone has no network. */
function push(): void {
  if (world.network.isAway) {
    time.after(1000, push, "phone");
    return;
  }
  if (world.isGone) startApp();
  __phone.notifications.push({});
}

function startApp(): void {
  world.isGone = false;
  const { story, answered } = world;
  const rtc = createRtc();
  world.rtc = rtc;
  rtc.setCallsEnabled(true);
  rtc.onCallStateChanged((callId, state, reason) => {
    story.tell(
      `   ${rtc.getCall(callId)?.otherSideNumber} ${state}${state === "ended" ? `: ${reason}` : ""}`,
    );
    if (state === "ended" && reason === "network" && answered.has(callId) && world.brokenMs < BREAK_MS)
      story.wrong("The call is over, though the network was hardly away");
  });
  rtc.onTranscriptionReceived((callId, text) => world.write("phone", callId, text));
  setServiceTokenSource(async () => {
    while (world.token === "late") await new Promise<void>((done) => time.after(500, done, "phone"));
    return world.token === "missing" ? undefined : world.token;
  });
}

function openOtherPhone(): void {
  const calls = new Map<string, string>();
  const line = new LineConnection("", {
    report: (what) => world.story.tell(`   other phone: ${what}`),
    onOpen: (isKnown) => isKnown || calls.clear(),
    onEvent({ event, data }) {
      if (event === "hold") calls.set(data.callId, data.onHold ? "connected on hold" : "connected");
      if (event !== "state") return;
      world.story.tell(`   other phone: ${data.number} ${data.state}`);
      if (data.state === "ended") calls.delete(data.callId);
      else calls.set(data.callId, data.state);
    },
    onLost() {},
    onGivenUp: () => calls.clear(),
  });
  line.setTokenSource(async () => "good");
  world.other = { line, calls };
}

function wakeApp(): void {
  if (world.isGone) startApp();
  world.isAsleep = false;
  __phone.appState.set("active");
}

async function call(number: string): Promise<void> {
  wakeApp();
  const { rtc, story } = world;
  const calledAt = time.now;
  /** False if the call may have failed because the user hung up, or the app was closed or in the background. */
  const isExpected = () => world.rtc === rtc && !world.isAsleep && world.hungUpAt < calledAt;
  const isGood = () => story.goodFrom < calledAt - 5000;
  let callId: string | undefined;
  const isSilent = () => callId === undefined || rtc.getCall(callId)?.state === "initiating";
  time.after(LINE_START_MS + 200, () => {
    if (isSilent() && isExpected() && isGood()) story.wrong("The call neither rings nor fails");
  });
  time.after(4 * LINE_START_MS, () => {
    if (isSilent() && isExpected()) story.wrong("The call is started for ever");
  });
  world.isCalling = true;
  const result = await rtc.startCall("good", number, { type: "relay", origin: "in-app" });
  world.isCalling = false;
  callId = result.callId;
  if (result.error !== "none" && isExpected() && isGood())
    story.wrong("The call fails, though the network is good");
}

const ringing = () => useRingerStore.getState().ringing[0];
const talk = () => world.calls.find(({ state }) => state === "connected")?.callId;

/** Makes the other side do something, or somebody call the user. */
function steer(action: Parameters<Lines["steer"]>[1]): void {
  const act = () => {
    try {
      world.lines?.steer("user", action);
    } catch {
      // There may be no call in which the other side could do this.
    }
  };
  time.after(0, act, "service");
}

/** What people do. A number from 0 to 1 says how. */
const PEOPLE = {
  "The user calls": (whom: number) => call(whom < 0.5 ? "911" : FRIEND),
  async "The user hangs up"() {
    const { rtc, story, calls } = world;
    const callId = calls.at(-1)?.callId ?? "";
    world.hungUpAt = time.now;
    await rtc.endCall(callId).catch(() => story.wrong("End Call fails"));
    if (world.calls.some((each) => each.callId === callId)) story.wrong("End Call doesn't end the call");
  },
  "The user answers": () =>
    ringing()
      ?.answer()
      .catch(() => {}),
  "The user declines": () => ringing()?.decline(),
  async "The user puts on hold, or resumes"() {
    const { rtc } = world;
    const callId = talk();
    if (callId) await (rtc.isCallOnHold(callId) ? rtc.resumeCall : rtc.holdCall)(callId).catch(() => {});
  },
  async "The user types"() {
    const callId = talk();
    if (!callId) return;
    const message: World["messages"][number] = { text: `Message ${world.messages.length}`, timesRead: 0 };
    world.messages.push(message);
    const sent = world.rtc.sendChatMessage(callId, message.text);
    message.result = await sent.then(
      () => "taken",
      () => "refused",
    );
  },
  "The user answers on the other phone"() {
    const { line, calls } = world.other ?? {};
    for (const [callId, state] of calls ?? [])
      if (state === "ringing") return void line?.request("answer", { callId }).catch(() => {});
  },
  "Somebody calls": (who: number) => steer({ do: "call-in", number: who < 0.5 ? FRIEND : CLINIC }),
  "The other side hangs up": () => steer({ do: "hang-up" }),
};

/** What goes wrong. Two numbers say how. */
const MISFORTUNES = {
  "The network is slow"(ms: number, where: number) {
    const { delayMs } = world.network;
    delayMs.phone = where < 0.7 ? 1500 * ms : 50;
    delayMs.service = where > 0.3 ? 1500 * ms : 50;
  },
  "A tunnel"(ms: number) {
    world.network.stalledUntil = time.now + 12_000 * ms;
  },
  "What is open falls silent"(where: number) {
    if (where < 0.7) world.network.silence("phone", "service");
    else world.network.silence("phone");
    world.interrupt();
  },
  "The network is away"(ms: number, how: number) {
    const { network, networkType: type, tellNetwork } = world;
    const isTold = how < 0.5;
    network.breakAll();
    network.isAway = isTold ? "told" : "untold";
    if (isTold) tellNetwork({ isConnected: false, type });
    const comeBack = () => {
      network.isAway = false;
      if (isTold) tellNetwork({ isConnected: true, type });
    };
    time.after(20_000 * ms, comeBack, "phone");
  },
  "Another network"() {
    world.network.breakAll();
    world.networkType = world.networkType === "WIFI" ? "CELLULAR" : "WIFI";
    world.tellNetwork({ isConnected: true, type: world.networkType });
    world.interrupt();
  },
  "The clock is set": (forth: number, back: number) => {
    time.clockErrorMs += 3_600_000 * (forth - back);
  },
  "No good token"(ms: number, why: number) {
    world.token = oneOf(["late", "missing", "stale"], why);
    // A phone whose token is refused loses its calls.
    if (world.token === "stale") world.blame(BREAK_MS);
    time.after(12_000 * ms, () => Object.assign(world, { token: "good" }));
  },
  "The service is busy"(ms: number) {
    world.isBusy = true;
    time.after(8000 * ms, () => Object.assign(world, { isBusy: false }));
  },
  "The service is started anew"(ms: number) {
    world.blame(BREAK_MS);
    stopService();
    time.after(5000 * ms, startService, "service");
  },
  "Another app comes to the front"(ms: number) {
    world.isAsleep = true;
    __phone.appState.set("background");
    time.after(20_000 * ms, wakeApp, "phone");
  },
  "Another phone comes, or goes"() {
    world.story.forgive(BREAK_MS);
    const { other } = world;
    if (!other) return openOtherPhone();
    other.line.setTokenSource(null);
    world.other = undefined;
  },
  "The app is closed"(how: number, ms: number) {
    // The service takes some time to notice.
    world.story.forgive(BREAK_MS);
    if (how < 0.5) world.network.breakAll();
    world.answered.clear();
    for (const message of world.messages) message.result ??= "refused";
    setServiceTokenSource(null);
    world.isGone = true;
    time.after(15_000 * ms, wakeApp, "phone");
  },
};

type Happening = keyof typeof HAPPENINGS;
const HAPPENINGS = { ...PEOPLE, ...MISFORTUNES };
const namesOf = <Name extends string>(table: Record<Name, unknown>) => Object.keys(table) as Name[];

interface Step {
  afterMs: number;
  what: Happening;
  how: [number, number];
}

/** Half of the steps follow quickly on the one before, since many faults only show then. */
const invent = (chance: Chance): Step[] =>
  Array.from({ length: 2 + Math.floor(12 * chance()) }, () => ({
    afterMs: chance() * oneOf([1500, 15_000], chance()),
    what: oneOf(namesOf(chance() < 0.3 ? PEOPLE : HAPPENINGS), chance()),
    how: [chance(), chance()],
  }));

/** The calls that only one end knows, or that the two ends know in different states. */
function findDifferences(): string[] {
  const { rtc, served, calls } = world;
  const describe = (id: string, state: string, onHold: boolean) =>
    `${id} ${state}${onHold ? " on hold" : ""}`;
  const there = [...served].map(({ id, state, onHold }) => describe(id, state, onHold));
  const here = calls.map(({ callId, state }) => describe(callId, state, rtc.isCallOnHold(callId)));
  for (const [callId, state] of world.other?.calls ?? []) here.push(describe(callId, state, false));
  return [
    ...there.filter((call) => !here.includes(call)).map((call) => `Only the service has ${call}`),
    ...here.filter((call) => !there.includes(call)).map((call) => `Only the phone has ${call}`),
  ];
}

function checkWords(): void {
  const { story, captions, messages } = world;
  for (const [callId, text] of captions.phone)
    if (!captions.service.get(callId)?.startsWith(text)) story.wrong("Captions are lost, double or mixed up");
  for (const { text, result, timesRead } of messages)
    if (!result || timesRead > 1 || (result === "taken" && timesRead === 0))
      story.wrong(`${text} is ${result ?? "pending"}, and was read out ${timesRead} times`);
}

async function play(seed: number, steps: Step[]): Promise<Story> {
  time.drop();
  time.clockErrorMs = 0;
  world = new World(seed);
  const { story, network } = world;
  useRingerStore.setState({ ringing: [] });
  await time.run(startService, "service");
  await time.run(startApp, "phone");
  world.tellNetwork({ isConnected: true, type: world.networkType });
  const watch = () => {
    time.after(TICK_MS, watch);
    world.tick();
    story.expectSoon(findDifferences(), AGREE_MS);
  };
  watch();
  for (const { afterMs, what, how } of steps) {
    await time.pass(afterMs);
    story.tell(`${what} (${how.map((each) => each.toFixed(2)).join(", ")})`);
    await time.run(() => void HAPPENINGS[what](...how), "phone");
  }
  await time.pass(21_000);
  Object.assign(network.delayMs, { phone: 50, service: 50 });
  await time.run(wakeApp, "phone");
  await time.pass(25_000);
  checkWords();
  if (time.waiting > 50) story.wrong(`${time.waiting} timers are left`);
  // A sign-out ends all calls, which is no fault.
  world.blame(BREAK_MS);
  await time.run(() => setServiceTokenSource(null), "phone");
  await time.run(() => world.other?.line.setTokenSource(null), "phone");
  await time.run(stopService, "service");
  return story;
}

beforeAll(() => {
  time.install();
  onReport((what, details) => world.story.tell(`   ${what} ${details ? JSON.stringify(details) : ""}`));
  vi.spyOn(Math, "random").mockImplementation(() => world.story.chance());
  // A ringing call vibrates, and looks for `window.navigator` to do so.
  vi.stubGlobal("window", { navigator: {} });
  const { readOut } = Call.prototype;
  vi.spyOn(Call.prototype, "readOut").mockImplementation(function (this: Call, id, text) {
    for (const message of world.messages) if (message.text === text) message.timesRead += 1;
    readOut.call(this, id, text);
  });
  __phone.permissions.set("microphone", "granted");
});
afterAll(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it("keeps its word in every story", { timeout: 3_600_000 }, () => playStories(400, { invent, play }));
