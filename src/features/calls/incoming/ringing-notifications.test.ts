// @vitest-environment jsdom
import { afterAll, beforeAll, it, vi } from "vitest";
import { type Chance, oneOf, playStories, Story, VirtualTime } from "#/harness/stories";
import { appState } from "#/src/platform/app-state";
import type {} from "#/src/platform/app-state/index.web";
import type {
  NotificationResponse,
  NotificationService,
  ReceivedNotification,
} from "#/src/platform/notifications";
import { receiveCall } from "#/src/platform/rtc/incoming-call";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { dismissIncomingCalls, usePressedButtons } from "#/src/services/notifications/incoming-calls";
import { showRingingCallNotifications } from "./ringing-notifications";
import { answerCall, useAnswers } from "./use-answer";

/**
 * Callers come and go, and so does the user, who answers and declines on the screen and in notifications, while Android
 * takes its time for each step.
 *
 * - A user who is elsewhere has one notification of the call that rings, and no other; it soon names the caller.
 * - The call whose button was pressed is answered or declined, and no other.
 */
const SOON_MS = 1500;

type CallButton = "answer" | "decline";

const time = new VirtualTime();
let story: Story;
let callCount = 0;
const posted = new Map<string, ReceivedNotification>();
const pressed = new Map<string, CallButton>();
let changedAt = 0;
let isMicrophoneAllowed = false;
/** Whether Android is asking for the microphone, in front of the app. */
let isAsked = false;

function late(ms: number): Promise<void> {
  return new Promise((done) => time.after(ms * story.chance(), done));
}
/** The time that a request from the app to Android takes, or the answer to it. */
function step(): Promise<void> {
  return late(30);
}

const phone = vi.hoisted(() => ({ press(_response: NotificationResponse) {} }));

vi.mock("#/src/platform/notifications", () => {
  const service: Partial<NotificationService> = {
    setNotificationChannelAsync: step,
    setNotificationCategoryAsync: step,
    getLastNotificationResponse: () => null,
    addNotificationResponseReceivedListener(listener) {
      phone.press = listener;
      return { remove() {} };
    },
    async scheduleNotificationAsync({ identifier = "", content }) {
      await step();
      // Android accepts a notification first, and lists it some time later.
      const post = () => posted.set(identifier, { request: { identifier, content } });
      void step().then(step).then(post);
      return identifier;
    },
    async getPresentedNotificationsAsync() {
      await step();
      return [...posted.values()];
    },
    async dismissNotificationAsync(identifier) {
      await step();
      posted.delete(identifier);
    },
  };
  return service;
});
vi.mock("#/src/foundation/logger", async (original) => ({
  ...(await original<object>()),
  getLogger: () => ({ warn() {}, debug() {} }),
}));
vi.mock("../engine/participants", () => ({
  resolveParticipantName: (number: string) => late(900).then(() => `Contact ${number}`),
}));
vi.mock("#/src/platform/permissions", () => ({
  MavuPermissions: {
    checkPermission: () => step().then(() => (isMicrophoneAllowed ? "granted" : "denied")),
    async requestPermission() {
      if (isMicrophoneAllowed) return "granted";
      if (appState.current() !== "active") throw new Error("No screen to ask on");
      await step();
      show("background");
      isAsked = true;
      await late(2000);
      isAsked = false;
      isMicrophoneAllowed = story.chance() < 0.5;
      show("active");
      return isMicrophoneAllowed ? "granted" : "denied";
    },
  },
}));

const show = (state: "active" | "background") => isAsked || __phone.appState.set(state);
const ringing = () => useRingerStore.getState().ringing;

function check(what: CallButton, callId: string): void {
  if (pressed.get(callId) !== what) story.wrong(`${callId}: ${what}, though the user didn't press it`);
  pressed.delete(callId);
}

const HAPPENINGS = {
  "Somebody calls"(patience: number, isRefused: number) {
    const callId = String(++callCount);
    const end = () => {
      pressed.delete(callId);
      hangUp();
    };
    const hangUp = receiveCall(
      {
        callId,
        number: callId,
        decline: () => check("decline", callId),
        async answer() {
          if (!ringing().some((call) => call.callId === callId)) return;
          check("answer", callId);
          await late(600);
          if (isRefused < 0.3) throw new Error("The line refuses");
          end();
        },
      },
      {
        onRinging() {},
        onMicrophoneMissing: () => pressed.delete(callId),
      },
    );
    time.after(10_000 * patience, () => {
      story.tell(`   ${callId} hangs up`);
      end();
    });
  },
  "The user leaves": () => show("background"),
  "The user comes back": () => show("active"),
  "The user presses on the screen"(which: number) {
    const [call] = ringing();
    // The screen ignores presses just after it has come up.
    if (!call || appState.current() !== "active" || time.now - changedAt < 500) return;
    if (useAnswers.getState()[call.callId] === "under way") return;
    const what = which < 0.5 ? "answer" : "decline";
    story.tell(`   ${what} ${call.callId}`);
    pressed.set(call.callId, what);
    if (what === "answer") void answerCall(call);
    else call.decline();
  },
  "The user presses in a notification"(which: number, order: number) {
    const [notification] = posted.values();
    const { callId } = (notification?.request.content.data ?? {}) as { callId?: string };
    if (!notification || !callId || pressed.has(callId)) return;
    const what = which < 0.5 ? "answer" : "decline";
    story.tell(`   ${what} ${callId}`);
    if (ringing().some((call) => call.callId === callId)) pressed.set(callId, what);
    const press = () => phone.press({ notification, actionIdentifier: what });
    const open = () => what === "answer" && show("active");
    for (const each of order < 0.5 ? [press, open] : [open, press]) void step().then(each);
  },
};
type Happening = keyof typeof HAPPENINGS;

interface Step {
  afterMs: number;
  what: Happening;
  how: [number, number];
}

const invent = (chance: Chance): Step[] =>
  Array.from({ length: 3 + Math.floor(12 * chance()) }, () => ({
    afterMs: chance() * oneOf([100, 600, 3000], chance()),
    what: oneOf(Object.keys(HAPPENINGS) as Happening[], chance()),
    how: [chance(), chance()],
  }));

function* findAmiss(): Generator<string> {
  const [call] = appState.current() === "active" ? [] : ringing();
  const isAnswering = call && useAnswers.getState()[call.callId] === "under way";
  const due = call && !isAnswering ? [`Contact ${call.number}`] : [];
  const titles = [...posted.values()].map(({ request }) => request.content.title);
  if (String(titles) !== String(due)) yield `The phone tells of "${titles}" instead of "${due}"`;
  if (appState.current() === "active") for (const [callId, what] of pressed) yield `${callId}: no ${what}`;
}

function watch(): void {
  time.after(50, watch);
  story.expectSoon(findAmiss(), SOON_MS);
}

async function play(seed: number, steps: Step[]): Promise<Story> {
  time.drop();
  story = new Story(seed, time);
  callCount = 0;
  useAnswers.setState({}, true);
  usePressedButtons.setState({}, true);
  isMicrophoneAllowed = story.chance() < 0.7;
  watch();
  for (const { afterMs, what, how } of steps) {
    await time.pass(afterMs);
    story.tell(what);
    await time.run(() => HAPPENINGS[what](...how));
  }
  await time.pass(15_000);
  for (const { request } of posted.values()) story.wrong(`${request.content.title} is left in the list`);
  show("active");
  await time.pass(1000);
  return story;
}

beforeAll(() => {
  time.install();
  showRingingCallNotifications();
  // The app itself does this at each return to the front.
  appState.onChange((state) => {
    changedAt = time.now;
    if (state === "active") void dismissIncomingCalls();
  });
});
afterAll(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it("keeps its word in every story", { timeout: 3_600_000 }, () => playStories(300, { invent, play }));
