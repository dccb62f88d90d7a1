// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AppState } from "#/src/platform/app-state";
import { openStep } from "../steps/testing";
import { useOnboardingAbandonmentNotification } from "./abandonment-reminder";
import { useOnboardingTrustExitInterception } from "./trust-exit";

const { phone, reminder, openWebView } = vi.hoisted(() => ({
  phone: { state: "active" as AppState, listeners: new Set<(state: AppState) => void>() },
  reminder: { log: [] as string[], schedule: (_screen: string) => Promise.resolve() },
  openWebView: vi.fn(),
}));

vi.mock("#/src/platform/app-state", () => ({
  appState: {
    current: () => phone.state,
    onChange: (listener: (state: AppState) => void) => {
      phone.listeners.add(listener);
      return { remove: () => phone.listeners.delete(listener) };
    },
  },
}));
vi.mock("#/src/services/notifications/onboarding-reminder", () => ({
  scheduleOnboardingAbandonment: async (screen: string) => {
    await reminder.schedule(screen);
    reminder.log.push(screen);
  },
  cancelOnboardingAbandonment: async () => void reminder.log.push("cancelled"),
}));
vi.mock("#/src/foundation/external-links", () => ({
  EXTERNAL_URLS: { personalInformationCompliance: "https://help.test/why" },
  openWebView,
}));

const settle = () => new Promise((resolve) => setTimeout(resolve));
async function turn(...states: AppState[]) {
  for (const state of states) {
    phone.state = state;
    for (const listener of phone.listeners) listener(state);
  }
  await settle();
}

beforeEach(async () => {
  phone.state = "active";
  reminder.schedule = () => Promise.resolve();
  await settle();
  reminder.log = [];
  vi.clearAllMocks();
});
afterEach(cleanup);

test("a user who leaves the app on the step is called back, until they return", async () => {
  renderHook(() => useOnboardingAbandonmentNotification("ssn"));
  await turn("inactive", "background");
  expect(reminder.log).toEqual(["ssn"]);
  await turn("active");
  expect(reminder.log).toEqual(["ssn", "cancelled"]);
});

test.each<[string, (unmount: () => void) => Promise<void>]>([
  ["returns", () => turn("active")],
  ["loses the step", async (unmount) => unmount()],
])("no reminder stays behind when the user %s while it is scheduled", async (_, end) => {
  let scheduled = () => {};
  reminder.schedule = () => new Promise((resolve) => (scheduled = resolve));
  const { unmount } = renderHook(() => useOnboardingAbandonmentNotification("dob"));
  await turn("background");
  await end(unmount);
  scheduled();
  await settle();
  expect(reminder.log[0]).toBe("dob");
  expect(reminder.log.at(-1)).toBe("cancelled");
});

let trust: ReturnType<typeof useOnboardingTrustExitInterception>;
function Step() {
  trust = useOnboardingTrustExitInterception();
  return null;
}

test("going back explains first, and leaves once that was closed", () => {
  const { step } = openStep("birthday", <Step />);
  const press = (name: "onBack" | "onContinueRegistration" | "onSupport" | "onAcknowledgeExit") =>
    act(() => trust[name]());

  press("onBack");
  expect(trust.modalVisible).toBe(true);
  for (const close of ["onContinueRegistration", "onSupport"] as const) {
    press(close);
    expect(trust.modalVisible).toBe(false);
    press("onBack");
    expect(trust.modalVisible).toBe(true);
  }
  expect(openWebView).toHaveBeenCalledWith("https://help.test/why", { title: "FCC regulations" });
  press("onAcknowledgeExit");
  expect(step()).toBe("birthday");
  press("onBack");
  expect([step(), trust.modalVisible]).toEqual(["verify-identity", false]);
});
