// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { afterAll, beforeAll, it, vi } from "vitest";
import type { WebSocket } from "ws";
import { PLAYED_HOST } from "#/harness/line-host";
import { type Chance, oneOf, playStories, Story, VirtualTime } from "#/harness/stories";
import { type End, type ServiceSocket, VirtualNetwork } from "#/harness/virtual-network";
import type { Service } from "#/server/api/context";
import type { Call } from "#/server/line/call";
import type { LineHost } from "#/server/line/line";
import { Lines } from "#/server/line/lines";
import { createTestBackend } from "#/src/api/testing";
import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { toast } from "#/src/design-system/toast";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { MavuRtc } from "#/src/platform/rtc";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { setServiceTokenSource } from "#/src/platform/rtc/service-token";
import { dismissEndedCall } from "./ended/dismiss-call";
import { selectIsCallingForHelp } from "./engine/emergency-call";
import { EmergencyOrigin } from "./engine/emergency-number";
import { isOver, selectActiveCall, selectFirstHeldCallId } from "./engine/selectors";
import { startCall } from "./engine/start-call";
import { useCallStore } from "./engine/store";
import { CallKind, type CallStoreState, MessageKind } from "./engine/types";
import { installCallListeners } from "./events/call-listeners";
import { followMicrophonePermission } from "./events/call-media";
import { useCallPersistence } from "./events/transcript-saving";
import { keepLineFreeForHelp } from "./incoming/refused-callers";
import { useAddParticipant } from "./more-options/add-participant/use-add-participant";
import { callAgain, dismissFailedCall } from "./overlay/call-error-context";
import { getCallOverlayState } from "./overlay/call-overlay-state";
import { useCallActions } from "./screen/controller/use-call-actions";
import { createHoldControls } from "./screen/controller/use-call-hold";

/**
 * The user presses whatever the screen offers, others call, talk and hang up, and the network does its worst. Phone,
 * line and service are the real ones; of the app all is real but what is drawn.
 *
 * - The screen shows what the phone does: who is on the line, who waits on hold, who rings.
 * - A call ends when its user or the other side ends it, and what was hung up doesn't fail afterwards.
 * - Whoever has called for help gets it, or is told that it failed.
 * - What stood on a call's screen is saved with that call, once and in its order.
 * - Once all is over, nothing of it is left.
 */

/** On a good network, screen and line agree by then. */
const AGREE_MS = 4000;
/** The phone has noticed by then that its connection was lost, and has another. */
const BACK_MS = 8000;
const TICK_MS = 250;
/** What has just come up takes no press. */
const REACTION_MS = 500;
const HELP = "911";
const FRIENDS = ["+19175550142", "+13475550121", "+12125550123"];

const time = new VirtualTime<End>();
let world: World;

/** By the id of its row, what is written down of a call. */
type Transcript = Map<string, CallMessageRow>;

class World {
  readonly story: Story;
  readonly network: VirtualNetwork;
  lines = {} as Lines;
  readonly served = new Map<string, Call>();
  /** The ids of the calls that the user has hung up or declined. */
  readonly letGo = new Set<string>();
  readonly givenUpAttempts = new Set<number>();
  /** The lines of each call as they stood on the screen last. */
  readonly shown = new Map<string, string[]>();
  readonly saved = new Map<string, Transcript>();
  readonly lostCalls = new Set<string>();
  messageCount = 0;
  /** The user has called for help, and nobody has been asked for it so far. */
  isHelpDue = false;
  screen = "";
  screenSince = 0;
  pressedAt = 0;

  constructor(seed: number) {
    this.story = new Story(seed, time);
    this.network = new VirtualNetwork(time, this.story.chance, (socket) => this.answer(socket));
  }

  private answer(socket: ServiceSocket): void {
    socket.open();
    this.lines.join("casey", socket as unknown as WebSocket);
  }
}

/** Up to so many milliseconds later. */
const late = <Value>(ms: number, value: Value): Promise<Value> =>
  new Promise((done) => time.after(ms * world.story.chance(), () => done(value)));

vi.mock("#/src/foundation/logger", () => {
  const error = (what: string, details?: { error?: unknown }) => {
    if (what.endsWith("failed to process event")) world.story.wrong(`${what}: ${details?.error}`);
  };
  const logger = { debug() {}, info() {}, warn() {}, error, child: () => logger };
  return { logger, getLogger: () => logger, setLogContext() {}, setUser() {}, clearUser() {} };
});
vi.mock("#/server/line/host", () => ({
  hostOf: (_service: Service, _user: string, reach: LineHost): LineHost => ({
    ...PLAYED_HOST,
    ...reach,
    tell(event) {
      if ([...world.served.values()].some((call) => call.isForHelp)) world.isHelpDue = false;
      if (event.event === "state") {
        const { callId, state: callState, endReason } = event.data;
        world.story.tell(`   ${nameOf(callId)} ${callState}${callState === "ended" ? `: ${endReason}` : ""}`);
      }
      reach.tell(event);
    },
    opened: (call) => void world.served.set(call.id, call),
    finished: checkWhoDeclines,
    incoming() {},
  }),
}));
vi.mock("#/src/analytics/analytics", () => ({ analytics: { track: async () => {} } }));
vi.mock("#/src/api/queries/user", async (original) => ({
  ...(await original<object>()),
  getUserFromCache: () => ({ id: "casey", country_code: "US", calling_code: "+1" }),
  useUserCountryCode: () => "US",
}));
vi.mock("#/src/api/queries/service-providers", async (original) => ({
  ...(await original<object>()),
  ensureServiceProvider: () => late(600, null),
}));
vi.mock("#/src/api/queries/calls", async (original) => ({
  ...(await original<object>()),
  refetchRecentCalls: async () => {},
  patchCallDurationInCache() {},
}));
vi.mock("#/src/api/jwt-cache", async (original) => ({
  ...(await original<object>()),
  getJwt: () => late(600, "token"),
}));
vi.mock("./engine/validate-call", () => ({
  validateCall: () => late(world.story.chance() < 0.2 ? 5000 : 300, undefined),
}));
vi.mock("#/src/db/provider", () => {
  const save = async ({ uid }: CallRow, rows: CallMessageRow[], dropped: string[] = []) => {
    const { saved } = world;
    const transcript: Transcript = saved.get(uid) ?? new Map();
    for (const each of dropped) transcript.delete(each);
    for (const row of rows) transcript.set(row.uid, row);
    saved.set(uid, transcript);
    await late(100, undefined);
  };
  const repos = { ready: true, callsRepo: { saveTranscript: save, saveProgress: save } };
  return { useDbRepos: () => repos };
});

const state = () => useCallStore.getState();
const ringing = () => useRingerStore.getState().ringing;
const liveCalls = () => MavuRtc.getCalls().filter((call) => call.state !== "ended");
const nameOf = (callId: string) =>
  `${world.served.get(callId)?.options.number ?? "nobody"} (${callId.slice(0, 3)})`;
const screenOf = () =>
  state().callErrorScreenState ? "failed" : getCallOverlayState({ activeCall: selectActiveCall(state()) });

let actions: ReturnType<typeof useCallActions> & ReturnType<typeof useAddParticipant>;
let hold: ReturnType<typeof createHoldControls>;

/** Of the call on the screen, which may have another id on the line. */
function letGo(): void {
  world.letGo.add(state().activeCallId ?? "").add(selectActiveCall(state())?.callResult.callId ?? "");
}

function endHeld(callId: string): void {
  world.letGo.add(callId);
  hold.endHeldCall(callId);
}

/** What can be pressed now, by the screen that is there. A number from 0 to 1 says whom to call. */
function findButtons(whom: number): Record<string, () => unknown> {
  const call = selectActiveCall(state());
  const held = selectFirstHeldCallId(state());
  const [caller] = ringing();
  const end = () => {
    letGo();
    world.givenUpAttempts.add(call?.attemptId ?? 0);
    return actions.hangupCall();
  };
  const answering = caller && {
    Answer() {
      if (screenOf() === "connecting") letGo();
      return caller.answer().catch(() => {});
    },
    Decline() {
      world.letGo.add(caller.callId);
      caller.decline();
    },
  };
  if (answering && screenOf() !== "active") return answering;
  const addParticipant = () => {
    world.isHelpDue ||= whom < 0.3 && !selectIsCallingForHelp(state());
    return actions.addParticipant({ number: whom < 0.3 ? HELP : oneOf(FRIENDS, whom), isPlaceKnown: true });
  };
  switch (screenOf()) {
    case "hidden":
      return {
        Call: () => startCall(CallKind.Relay, oneOf(FRIENDS, whom), "dialer"),
        "Confirm and Call"() {
          world.isHelpDue = true;
          return startCall(CallKind.Relay, HELP, EmergencyOrigin.EmergencyLocation);
        },
      };
    case "failed": {
      const { callErrorScreenState: failed } = state();
      return { Dismiss: dismissFailedCall, "Call again": () => failed && callAgain(failed) };
    }
    case "ended": {
      const { activeCallId: replaceActiveEndedCallId } = state();
      const callBack = (number: string) =>
        startCall(CallKind.Relay, number, EmergencyOrigin.CallEnded, { replaceActiveEndedCallId });
      return { Dismiss: dismissEndedCall, "Call back": () => callBack(call?.otherSideNumber ?? "") };
    }
    case "connecting":
      return { "End Call": end, "Add participant": addParticipant, Wait() {} };
    case "active":
      return {
        ...answering,
        "End Call": end,
        Send: () => actions.sendMessage(`Message ${++world.messageCount}`),
        "A digit": () => actions.sendDtmf(String(Math.floor(10 * whom))),
        "Add participant": addParticipant,
        ...(held && { Swap: () => hold.swapCalls(held) }),
        ...(held && held !== state().activeCallId && { End: () => endHeld(held) }),
      };
  }
}

function startService(): void {
  world.lines = new Lines({ pushes: { send: () => true } } as unknown as Service);
}

function steer(action: Parameters<Lines["steer"]>[1]): void {
  try {
    world.lines.steer("casey", action);
  } catch {
    // Nobody is there.
  }
}

const oneServed = (who: number, isMeant: (call: Call) => boolean) =>
  oneOf([...world.served.values()].filter(isMeant), who);

function bringNetworkBack(): void {
  world.network.isAway = false;
  world.story.forgive(BACK_MS);
}

/** What may happen. Two numbers from 0 to 1 say how. */
const HAPPENINGS = {
  "The user presses"(which: number, whom: number) {
    // What has just come up takes no press.
    if (time.now - world.screenSince < REACTION_MS) return;
    const buttons = findButtons(whom);
    const name = oneOf(Object.keys(buttons), which);
    world.story.tell(`   "${name}"`);
    if (!["Add participant", "Send", "A digit", "Wait"].includes(name)) world.isHelpDue = false;
    void buttons[name]?.();
    const pressedAt = time.now;
    world.pressedAt = pressedAt;
    // A finger presses once too often, where the button stays.
    if (world.story.chance() < 0.2) {
      const { screen } = world;
      const [caller] = ringing();
      const isSame = () =>
        world.pressedAt === pressedAt && world.screen === screen && ringing()[0] === caller;
      time.after(150, () => isSame() && void findButtons(whom)[name]?.());
    }
  },
  "Somebody calls": (who: number) => steer({ do: "call-in", number: oneOf([...FRIENDS, HELP], who) }),
  "Somebody hangs up": (who: number, why: number) =>
    oneServed(who, (call) => call.isLive)?.end(why < 0.7 ? "none" : "network"),
  "Somebody speaks": (who: number) =>
    oneServed(who, ({ state }) => state === "connected")?.say(`Word ${who.toFixed(3)}`),
  "Somebody joins": (where: number, who: number) =>
    oneServed(where, ({ state }) => state === "connected")?.invite(oneOf(FRIENDS, who)),
  "Somebody leaves": (who: number) => steer({ do: "leave", number: oneOf(FRIENDS, who) }),
  "Nobody answers": (why: number) => steer({ do: "end-unanswered", reason: why < 0.5 ? "timeout" : "none" }),
  "The next call is refused": () => steer({ do: "fail-start", error: "rate-limited" }),
  "The line refuses": (what: number) =>
    steer({ do: "reject", method: oneOf(["resume", "answer", "chat", "invite"], what) }),
  "The clock is set": (forth: number, back: number) => {
    time.clockErrorMs += 3_600_000 * (forth - back);
  },
  "The network is slow"(ms: number) {
    const { delayMs } = world.network;
    Object.assign(delayMs, { phone: 50 + 600 * ms, service: 50 + 600 * ms });
    time.after(8000, () => Object.assign(delayMs, { phone: 50, service: 50 }));
  },
  "The service is started anew"() {
    world.story.forgive(BACK_MS);
    world.lines.close();
    for (const { service } of world.network.sockets) service.terminate();
    startService();
  },
  "The network is away"(ms: number) {
    const { network } = world;
    network.breakAll();
    network.isAway = "told";
    time.after(20_000 * ms, bringNetworkBack);
  },
};
type Happening = keyof typeof HAPPENINGS;
const NAMES = Object.keys(HAPPENINGS) as Happening[];
/** Most of what happens. */
const USUAL = ["The user presses", "The user presses", "Somebody calls"] as const;

interface Step {
  afterMs: number;
  what: Happening;
  how: [number, number];
}

/** Much goes wrong only where one thing follows close upon the other. */
const invent = (chance: Chance): Step[] =>
  Array.from({ length: 3 + Math.floor(20 * chance()) }, () => ({
    afterMs: chance() * oneOf([300, 1500, 6000], chance()),
    what: oneOf([...USUAL, oneOf(NAMES, chance())], chance()),
    how: [chance(), chance()],
  }));

/** What may be so for a moment: the screen doesn't show what the phone does. */
function* findAmiss(): Generator<string> {
  const { calls, activeCallId } = state();
  const active = selectActiveCall(state());
  const isOnScreen = screenOf() === "connecting" || screenOf() === "active";
  for (const { callId, direction, state: callState } of liveCalls()) {
    const name = nameOf(callId);
    if (direction === "incoming" && callState === "ringing") {
      const isSeen = ringing().some((call) => call.callId === callId);
      if (!isSeen && !world.letGo.has(callId)) yield `${name} rings unseen`;
      continue;
    }
    const entry = calls.get(callId);
    const isShown = callId === activeCallId || callId === active?.callResult.callId || entry?.isOnHold;
    if (!isOnScreen || !isShown) yield `${name} lives on, and the screen doesn't show it`;
    if (!entry) continue;
    if (entry.isOnHold !== MavuRtc.isCallOnHold(callId))
      yield `${name} is on hold only ${entry.isOnHold ? "on the screen" : "on the line"}`;
    if (entry.isReconnecting !== world.lostCalls.has(callId))
      yield `${name} reconnects only ${entry.isReconnecting ? "on the screen" : "on the line"}`;
  }
  if (world.isHelpDue) yield "Nobody is asked for help";
  const liveIds = liveCalls().map(({ callId }) => callId);
  for (const [callId, call] of calls) {
    if (isOver(call)) {
      if (callId !== activeCallId) yield `${nameOf(callId)} is over, and stays in memory`;
    } else if (!liveIds.includes(callId) && !liveIds.includes(call.callResult.callId))
      yield `${nameOf(callId)} is ${call.state} only on the screen`;
  }
}

function followScreen({ calls, activeCallId }: CallStoreState): void {
  for (const [callId, { messages, startTime }] of calls) {
    const lines = [...messages.values()].flatMap(({ kind, text }) =>
      kind === MessageKind.System ? [] : [text],
    );
    if (startTime !== undefined) world.shown.set(callId, lines);
  }
  const screen = `${screenOf()} ${activeCallId}`;
  if (screen !== world.screen) Object.assign(world, { screen, screenSince: time.now });
}

/** Nobody else is to ring while the user waits for help. */
function excuseRefusals(): void {
  if (!selectIsCallingForHelp(state())) return;
  for (const { callId, number } of ringing()) if (number !== HELP) world.letGo.add(callId);
}

/** Whoever calls is turned away by the user alone. */
function checkWhoDeclines(call: Call): void {
  const { story, served, letGo: known } = world;
  if (!call.isWaitingForUser || call.endReason !== "user" || known.has(call.id)) return;
  const isRefused = [...served.values()].some((each) => each.isForHelp) && !call.isFromHelp;
  if (!isRefused) story.wrong(`${nameOf(call.id)} is declined, though not by the user`);
}

function watch(): void {
  const { story, network, givenUpAttempts } = world;
  time.after(TICK_MS, watch);
  if (network.isAway || network.delayMs.phone > 50 || state().pendingOutgoingCallContext) story.forgive();
  if (screenOf() === "failed") world.isHelpDue = false;
  story.expectSoon(findAmiss(), AGREE_MS);
  const { callErrorScreenState: failed } = state();
  if (failed && givenUpAttempts.has(failed.attemptId)) story.wrong("A call fails that was hung up before");
}

/** What stood on the screen is written down with its call, once and in its order. */
function checkTranscripts(): void {
  const { story, shown, saved } = world;
  for (const [callId, lines] of shown) {
    const rows = [...(saved.get(callId)?.values() ?? [])].sort(
      (a, b) => (a.position ?? 0) - (b.position ?? 0),
    );
    const texts = rows.map(({ text }) => text);
    if (texts.join() !== lines.join())
      story.wrong(`${nameOf(callId)}: on the screen stood "${lines}", and "${texts}" is saved`);
  }
}

async function putEverythingAway(): Promise<void> {
  for (let round = 0; round < 12 && (screenOf() !== "hidden" || ringing().length > 0); round++) {
    const { Decline, Dismiss, "End Call": endCall } = findButtons(0);
    void (Decline ?? Dismiss ?? endCall)?.();
    await time.pass(1500);
  }
}

async function play(seed: number, steps: Step[]): Promise<Story> {
  time.drop();
  time.clockErrorMs = 0;
  world = new World(seed);
  const { story } = world;
  startService();
  hold = createHoldControls();
  await time.run(() => setServiceTokenSource(async () => "token"), "phone");
  await time.pass(1000);
  watch();
  // More happens while a call lives.
  steer({ do: "speed", factor: 4 });
  for (const { afterMs, what, how } of steps) {
    await time.pass(afterMs);
    story.tell(`${what} (${how.map((each) => each.toFixed(2)).join(", ")})`);
    await time.run(() => void HAPPENINGS[what](...how));
  }
  bringNetworkBack();
  steer({ do: "quiet", on: true });
  // Without hope the line tries again every 15 seconds.
  await time.pass(17_000);
  await putEverythingAway();
  await time.pass(3000);
  const { calls, activeCallId, pendingIncomingCallId, pendingOutgoingCallContext } = state();
  const left = [...calls.keys(), ...liveCalls().map(({ callId }) => callId)].map(nameOf);
  if (left.length > 0 || activeCallId || pendingIncomingCallId || pendingOutgoingCallContext)
    story.wrong(`All is over, and the app isn't idle: ${left}`);
  checkTranscripts();
  await time.run(() => setServiceTokenSource(null));
  world.lines.close();
  for (const { callId } of MavuRtc.getCalls()) MavuRtc.clearCall(callId);
  for (const { name, reset } of getSignOutResets()) if (name === "calls") reset();
  useRingerStore.setState({ ringing: [] });
  return story;
}

const onUnhandled = (error: unknown) => world.story.wrong(`Nobody catches ${error}`);

beforeAll(() => {
  time.install();
  vi.spyOn(Math, "random").mockImplementation(() => world.story.chance());
  process.on("unhandledRejection", onUnhandled);
  actions = renderHook(() => {
    useCallPersistence();
    return { ...useCallActions(), ...useAddParticipant() };
  }).result.current;
  installCallListeners();
  followMicrophonePermission();
  useCallStore.subscribe(excuseRefusals);
  useRingerStore.subscribe(excuseRefusals);
  keepLineFreeForHelp();
  MavuRtc.setCallsEnabled(true);

  const { endCall } = MavuRtc;
  vi.spyOn(MavuRtc, "endCall").mockImplementation((callId) => {
    if (MavuRtc.getCall(callId)?.state === "connected" && !world.letGo.has(callId))
      world.story.wrong(`The app hangs up ${nameOf(callId)}, though the user didn't`);
    return endCall(callId);
  });
  vi.spyOn(toast, "error").mockImplementation((what) => {
    // A call that the line refuses has a screen of its own for that.
    if (String(what).startsWith("Couldn't start")) world.story.wrong(`"${what}"`);
    if (String(what).startsWith("Couldn't add")) world.isHelpDue = false;
    return "";
  });
  MavuRtc.addQualityWarningsChangedListener((callId, [isLost]) => {
    if (isLost) world.lostCalls.add(callId);
    else world.lostCalls.delete(callId);
  });
  useCallStore.subscribe(followScreen);
});
afterAll(() => {
  process.off("unhandledRejection", onUnhandled);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it("keeps its word in every story", { timeout: 3_600_000 }, () => {
  createTestBackend({});
  __phone.permissions.set("microphone", "granted");
  return playStories(300, { invent, play });
});
