/*
 * Invents random stories of phone calls and plays them against the simulated phone, network and
 * service. `invent` draws a list of `Step` records from a chance source; `happen` waits out a
 * step's pause, tells the story what comes, and runs the matching entry of `HAPPENINGS` with the
 * step's two numbers. The entries press what `findButtons` offers, steer the service or change the
 * shared `world`. Troubles such as a slow network end by a timer of their own, so later steps can
 * fall into them.
 */
import { type Chance, oneOf } from "#/harness/stories";
import type { Call } from "#/server/line/call";
import { logger } from "#/src/foundation/logger";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { setServiceTokenSource } from "#/src/platform/rtc/service-token";
import { runAction } from "#/src/services/deep-links/call-actions";
import { permissionsActions } from "#/src/services/permissions";
import { findButtons, getShown, isCallShown, useRoute } from "./screen";
import { friend, friendOrHelp, HELP, steer, time, world } from "./world";

/** A new screen ignores presses for this long. */
const REACTION_MS = 500;
/** After these, the story no longer expects a call to 911: the user has given it up, or may have put it on hold. */
const GIVES_UP_HELP = ["Answer", "Cancel", "Dismiss", "End Call", "Swap"];

/**
 * The button is looked up before the alert is cleared, because `findButtons` answers with the
 * alert's own buttons while one is up. A name that is no longer offered presses nothing.
 * `wantsHelp` drops before the button runs, so whatever the button sets stands.
 */
export function press(name: string, whom: number): void {
  const button = findButtons(whom)[name];
  world.alert = undefined;
  if (GIVES_UP_HELP.includes(name)) world.wantsHelp = false;
  void button?.();
}

export function startApp(): void {
  setServiceTokenSource(async () => "token");
}

/** Ends the app without a message to the service. */
export function killApp(): void {
  world.network.silence("phone", "service");
  world.wantsHelp = false;
  world.alert = undefined;
  setServiceTokenSource(null);
  for (const { name, reset } of getSignOutResets()) if (["calls", "reported-place"].includes(name)) reset();
  useRingerStore.setState({ ringing: [] });
  useRoute.setState({ pathname: "/" });
}

/**
 * Called by a press while the app is behind and by the timer set when it left, so it has to bear
 * running with the app already in front.
 */
export function bringAppBack(): void {
  world.isBehind = false;
  __phone.appState.set("active");
  // Android refuses a new notification of a call while the app is in the background: it appears now.
  world.hasCallNotice = isCallShown();
}

export function setMicrophone(status: "blocked" | "granted"): void {
  __phone.permissions.set("microphone", status);
  void permissionsActions.check("microphone");
}

/** Lets something happen in one of the service's live calls. */
function inOneCall(which: number, act: (call: Call) => void): void {
  // The call is picked now, but `act` runs later from a timer, when the call may have changed:
  // speaking and joining therefore test `isConnected` inside `act`. With no live call, nothing
  // happens.
  const call = oneOf(
    [...world.served.values()].filter(({ isLive }) => isLive),
    which,
  );
  if (call) time.after(0, () => act(call), "service");
}
const isConnected = ({ state }: Call) => state === "connected";

/** What may happen. Two numbers from 0 to 1 say how. */
const HAPPENINGS = {
  "The user presses"(which: number, whom: number) {
    // Coming back uses up the whole step.
    if (world.isBehind) return bringAppBack();
    const shown = getShown();
    if (time.now - shown.since < REACTION_MS) return;
    const name = oneOf(Object.keys(findButtons(whom)), which);
    world.story.tell(`   "${name}"`);
    press(name, whom);
    // Sometimes the finger presses twice, if the button is still there.
    if (world.story.chance() < 0.2) time.after(150, () => getShown() === shown && press(name, whom), "phone");
  },
  "The user follows a link"(whom: number) {
    const link = { route: { action: "call" }, queryParams: { number: friendOrHelp(whom) } };
    runAction(link as unknown as Parameters<typeof runAction>[0], logger);
  },
  "The user goes to another app"(ms: number) {
    world.isBehind = true;
    __phone.appState.set("background");
    time.after(10_000 * ms, bringAppBack);
  },
  "The user takes the microphone away"(ms: number) {
    setMicrophone("blocked");
    time.after(10_000 * ms, () => setMicrophone("granted"), "phone");
  },
  "The app is killed"() {
    killApp();
    startApp();
  },
  "Somebody calls": (who: number) => steer({ do: "call-in", number: who < 0.25 ? HELP : friend(who) }),
  "Somebody hangs up": (who: number, why: number) =>
    inOneCall(who, (call) => call.end(why < 0.7 ? "none" : "network")),
  "Somebody speaks": (who: number) =>
    inOneCall(who, (call) => isConnected(call) && call.say(`Word ${who.toFixed(3)}`)),
  "Somebody joins": (where: number, who: number) =>
    inOneCall(where, (call) => isConnected(call) && call.invite(friend(who))),
  "Somebody leaves": (who: number) => steer({ do: "leave", number: friend(who) }),
  "Nobody answers": (why: number) => steer({ do: "end-unanswered", reason: why < 0.5 ? "timeout" : "none" }),
  "The next call is refused": () => steer({ do: "fail-start", error: "rate-limited" }),
  "The line refuses"(what: number) {
    const method = oneOf(["resume", "answer", "chat", "invite"] as const, what);
    // Once a resume may be refused, `findAmiss` no longer reports that every call is on hold.
    world.mayStayOnHold ||= method === "resume";
    steer({ do: "reject", method });
  },
  "The clock is set": (forth: number, back: number) => {
    // The error adds up over the steps: 0.75 forth and 0.25 back put the clock half an hour ahead.
    time.clockErrorMs += 3_600_000 * (forth - back);
  },
  "The network is slow"(ms: number) {
    const { delayMs } = world.network;
    // 0.5 gives 350 ms. `isUnsettled` excuses differences while the phone's delay is above 50, so
    // the timer has to return to that very value.
    Object.assign(delayMs, { phone: 50 + 600 * ms, service: 50 + 600 * ms });
    time.after(8000, () => Object.assign(delayMs, { phone: 50, service: 50 }));
  },
  "The network is away"(ms: number) {
    world.network.breakAll();
    world.network.isAway = "told";
    time.after(20_000 * ms, () => world.bringNetworkBack());
  },
  "The service is started anew": () => time.after(0, () => world.startServiceAnew(), "service"),
  "The backend has trouble"(ms: number, which: number) {
    world.backend = oneOf(["slow", "failing", "silent"], which);
    time.after(15_000 * ms, () => Object.assign(world, { backend: "good" }));
  },
};
type Happening = keyof typeof HAPPENINGS;
const NAMES = Object.keys(HAPPENINGS) as Happening[];
/** These happen most often. */
const USUAL = ["The user presses", "The user presses", "Somebody calls"] as const;

/**
 * `how` has two numbers for every happening; one that needs fewer ignores the rest.
 */
export interface Step {
  afterMs: number;
  what: Happening;
  how: [number, number];
}

/** Many faults show only if two things happen in quick succession, or the same thing several times. */
export function invent(chance: Chance): Step[] {
  // Each kind gets in with a chance of one in five, so a story has few special kinds and repeats
  // them. With two chosen, the pool has five entries.
  const special = NAMES.filter(() => chance() < 0.2);
  // From 3 to 22 steps: 0.5 gives 13.
  return Array.from({ length: 3 + Math.floor(20 * chance()) }, () => ({
    afterMs: chance() * oneOf([300, 1500, 6000], chance()),
    what: oneOf([...USUAL, ...special], chance()),
    how: [chance(), chance()],
  }));
}

export async function happen({ afterMs, what, how }: Step): Promise<void> {
  await time.pass(afterMs);
  world.story.tell(`${what} (${how.map((each) => each.toFixed(2)).join(", ")})`);
  // `void` drops the happening's result, so `time.run` gets no promise from it.
  await time.run(() => void HAPPENINGS[what](...how), "phone");
}
