// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { render } from "@testing-library/react";
import { afterAll, beforeAll, it, vi } from "vitest";
import { PLAYED_HOST } from "#/harness/line-host";
import { playStories, type Story } from "#/harness/stories";
import type { LineHost } from "#/server/line/line";
import { createTestBackend } from "#/src/api/testing";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { MavuRtc } from "#/src/platform/rtc";
import { installCallListeners } from "../events/call-listeners";
import { followMicrophonePermission } from "../events/call-media";
import {
  bringAppBack,
  happen,
  invent,
  killApp,
  press,
  type Step,
  setMicrophone,
  startApp,
} from "./happenings";
import { checkWhatIsLeft, followEnd, watchApp, watchStory } from "./promises";
import { findButtons, PlaceQuestion, Screens, useRoute } from "./screen";
import { askBackend, createWorld, nameOf, saveTranscript, steer, time, world } from "./world";

/**
 * The user presses whatever the screen offers, others call, talk and hang up, and phone, network and backend do their
 * worst. Phone, line and service are the real ones; of the app all is real but what is drawn.
 *
 * - The screen shows what the phone does: who is on the line, who waits on hold, who rings.
 * - Nobody stays on hold when nobody else is on the line.
 * - A call ends when its user or the other side ends it, and what was hung up doesn't fail afterwards.
 * - A user who calls 911 reaches and hears them, or is told that the call failed.
 * - What stood on a call's screen is saved with that call, once and in its order.
 * - Once all is over, nothing of it is left.
 */

vi.mock("#/server/line/host", () => ({
  hostOf: (_service: unknown, _user: string, reach: LineHost): LineHost => ({
    ...PLAYED_HOST,
    ...reach,
    tell(event) {
      if (event.event === "state") {
        const { callId, state, endReason } = event.data;
        world.story.tell(`   ${nameOf(callId)} ${state}${state === "ended" ? `: ${endReason}` : ""}`);
      }
      reach.tell(event);
    },
    opened: (call) => void world.served.set(call.id, call),
    finished: followEnd,
    incoming() {},
  }),
}));
vi.mock("#/src/foundation/logger", () => {
  const error = (what: string, details?: { error?: unknown }) => {
    if (what.endsWith("failed to process event")) world.story.wrong(`${what}: ${details?.error}`);
  };
  const logger = { debug() {}, info() {}, warn() {}, error, child: () => logger };
  return { logger, getLogger: () => logger };
});
vi.mock("#/src/analytics/analytics", () => ({ analytics: { track: async () => {} } }));
vi.mock("#/src/platform/ongoing-call", () => ({
  // Android refuses a new notification of a call while the app is in the background.
  setOngoingCall(call: object | undefined) {
    if (world) world.hasCallNotice = call !== undefined && (world.hasCallNotice || !world.isBehind);
  },
}));

vi.mock("expo-router", () => {
  const navigate = (to: string | { pathname: string }) =>
    useRoute.setState({ pathname: typeof to === "string" ? to : to.pathname });
  const router = { navigate, back: () => navigate("/") };
  return { router, useRouter: () => router };
});
vi.mock("#/src/features/emergency-call", () => ({
  E911EmergencyLocationQuestion: (request: object) => <PlaceQuestion {...request} />,
}));

vi.mock("#/src/db/provider", () => ({ useDbRepos: () => repos }));
vi.mock("#/src/services/auth/auth-client", () => ({ useSession: () => ({}) }));
vi.mock("#/src/api/jwt-cache", async (original) => ({
  ...(await original<object>()),
  getJwt: () => askBackend("token").catch(() => undefined),
}));
const USER = { id: "casey", country_code: "US", calling_code: "+1", required_consents: [] };
vi.mock("#/src/api/queries/user", async (original) => ({
  ...(await original<object>()),
  getUserFromCache: () => USER,
  ensureUser: () => askBackend(USER),
  refetchUser: async () => {},
  useUserCountryCode: () => USER.country_code,
}));
vi.mock("#/src/api/queries/service-providers", async (original) => ({
  ...(await original<object>()),
  ensureServiceProvider: () => askBackend(undefined),
}));
vi.mock("#/src/api/queries/calls", async (original) => ({
  ...(await original<object>()),
  refetchRecentCalls: async () => {},
  patchCallDurationInCache() {},
}));
vi.mock("#/src/features/address", () => ({
  hasCoordinate: Number.isFinite,
  useUpdateUserLocation: () => ({ isPending: false, mutateAsync: () => askBackend({}) }),
}));

const repos = { ready: true, callsRepo: { saveTranscript, saveProgress: saveTranscript } };

async function putEverythingAway(): Promise<void> {
  for (let round = 0; round < 12; round++) {
    const buttons = findButtons(0);
    const name = ["Decline", "Cancel", "Dismiss", "End Call"].find((each) => each in buttons);
    if (name) press(name, 0);
    await time.pass(1500);
  }
}

async function play(seed: number, steps: Step[]): Promise<Story> {
  const { story } = createWorld(seed);
  await time.run(() => setMicrophone("granted"), "phone");
  await time.run(startApp, "phone");
  await time.pass(1000);
  watchStory();
  // The other side talks faster, so that more happens during a call.
  steer({ do: "speed", factor: 4 });
  for (const step of steps) await happen(step);

  world.bringNetworkBack();
  world.backend = "good";
  await time.run(() => {
    bringAppBack();
    setMicrophone("granted");
  }, "phone");
  steer({ do: "quiet", on: true });
  // After many failures, the line tries only every 15 seconds.
  await time.pass(17_000);
  await putEverythingAway();
  await time.pass(3000);
  checkWhatIsLeft();

  await time.run(killApp, "phone");
  // What is still being saved would keep the next story's words waiting.
  await time.pass(1000);
  for (const { callId } of MavuRtc.getCalls()) MavuRtc.clearCall(callId);
  world.lines.close();
  return story;
}

const onUnhandled = (error: unknown) => world.story.wrong(`Nobody catches ${error}`);

beforeAll(() => {
  time.install();
  vi.spyOn(Math, "random").mockImplementation(() => world.story.chance());
  process.on("unhandledRejection", onUnhandled);
  vi.spyOn(toast, "error").mockImplementation((what) => {
    // A call that the line refuses has a screen of its own for that.
    if (String(what).startsWith("Couldn't start")) world.story.wrong(`"${what}"`);
    if (String(what).startsWith("Couldn't add 911")) world.wantsHelp = false;
    return "";
  });
  vi.spyOn(Alert, "alert").mockImplementation((_title, _text, buttons = []) => {
    world.alert = Object.fromEntries(buttons.map(({ text, onPress }) => [text, () => onPress?.()]));
  });
});
afterAll(() => {
  process.off("unhandledRejection", onUnhandled);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it("keeps its word in every story", { timeout: 3_600_000 }, () => {
  createTestBackend({});
  createWorld(0);
  MavuRtc.setCallsEnabled(true);
  installCallListeners();
  followMicrophonePermission();
  watchApp();
  render(<Screens />, { wrapper: ({ children }) => <I18nProvider i18n={i18n}>{children}</I18nProvider> });
  return playStories(300, { invent, play });
});
