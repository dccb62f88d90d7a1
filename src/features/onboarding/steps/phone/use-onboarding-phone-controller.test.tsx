// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import type { AnalyticsClient } from "#/src/analytics/client";
import { AnalyticsProvider } from "#/src/analytics/provider";
import type { AuthFlow, PhoneOtpResult } from "../../auth/auth-flow";
import { useOnboardingPhoneController } from "./use-onboarding-phone-controller";

const { authFlow, send } = vi.hoisted(() => ({
  authFlow: { current: {} as Partial<AuthFlow> },
  send: vi.fn<(type: string, payload?: object) => void>(),
}));
vi.mock("expo-router", () => ({ useRouter: () => ({ navigate: () => {} }) }));
vi.mock("../../auth/auth-flow", () => ({ useAuthFlow: () => authFlow.current }));
vi.mock("../../kit", () => ({
  playOnboardingImpact: () => {},
  useOnboardingInputHaptic: () => () => {},
}));
vi.mock("../../machine/flow", () => ({
  useSend: (type: string) => (payload?: object) => send(type, payload),
}));

beforeEach(() => send.mockClear());

function openScreen(fullPhone: string, result: PhoneOtpResult) {
  const setCountryCode = vi.fn();
  const sendOtp = vi.fn(async () => result);
  authFlow.current = { rawPhone: fullPhone.slice(2), fullPhone, countryCode: "US", setCountryCode, sendOtp };
  const track = vi.fn(async (_event: string) => {});
  const { result: view } = renderHook(useOnboardingPhoneController, {
    wrapper: ({ children }) => (
      <AnalyticsProvider client={{ track } as unknown as AnalyticsClient}>{children}</AnalyticsProvider>
    ),
  });
  return {
    view,
    sendOtp,
    setCountryCode,
    submit: () => act(() => view.current.submit()),
    events: () => track.mock.calls.map(([event]) => event),
  };
}

const BLOCKED = {
  success: false,
  error: "Blocked",
  failureReason: "geoPermissionsBlocked",
  errorCode: "REGION_NOT_SUPPORTED",
} as const;

it.each([
  ["+12125550123", "US", []],
  ["+17872345678", "PR", [["PR"]]],
])("sends a code to %s and goes on with its own region %s", async (phoneNumber, countryCode, selected) => {
  const { submit, view, setCountryCode, events } = openScreen(phoneNumber, { success: true });
  await submit();
  expect(send.mock.calls).toEqual([["SUBMIT.phoneNumber", { countryCode, phoneNumber }]]);
  expect(setCountryCode.mock.calls).toEqual(selected);
  expect(events()).toEqual([
    "onboarding_step_started",
    "onboarding_step_completed",
    "phone_number_verification_initiated",
  ]);
  expect(view.current.loading).toBe(true);
});

it("leaves for the waitlist only from a country without the service", async () => {
  const jamaica = openScreen("+18765550123", BLOCKED);
  await jamaica.submit();
  expect(send.mock.calls).toEqual([
    ["RESULT.geoPermissionsBlocked", { countryCode: "JM", phoneNumber: "+18765550123" }],
  ]);
  expect(jamaica.view.current).toMatchObject({ error: undefined, loading: false });

  send.mockClear();
  const canada = openScreen("+14165550123", BLOCKED);
  await canada.submit();
  expect(send).not.toHaveBeenCalled();
  expect(canada.view.current).toMatchObject({ error: "Blocked", loading: false });
});

it("sends no code to what can't be a number", async () => {
  const { submit, view, sendOtp } = openScreen("+1212", { success: true });
  await submit();
  expect(view.current.error).toBe("Please enter a valid phone number.");
  expect(sendOtp).not.toHaveBeenCalled();
});
