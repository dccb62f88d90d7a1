// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { AnalyticsClient } from "#/src/analytics/client";
import { AnalyticsProvider } from "#/src/analytics/provider";
import { TimeoutError } from "#/src/api/errors";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { authRoutingActions } from "#/src/services/auth/routing";
import type { AuthFlow, PhoneOtpResult } from "../../auth/auth-flow";
import { useOnboardingOtpController } from "./use-onboarding-otp-controller";

const { authFlow, send } = vi.hoisted(() => ({
  authFlow: { current: {} as Partial<AuthFlow> },
  send: vi.fn<(type: string, payload?: object) => void>(),
}));
vi.mock("../../auth/auth-flow", () => ({ useAuthFlow: () => authFlow.current }));
vi.mock("../../kit", () => ({ useOnboardingInputHaptic: () => () => {} }));
vi.mock("../../machine/flow", () => ({
  useSend: (type: string) => (payload?: object) => send(type, payload),
}));

const NEW_USER = { id: "u", country_code: "US" };
const REGISTERED = { ...NEW_USER, quendo_number: "+12125550199" };

const later = <Value,>(ms: number, value: Value): Promise<Value> =>
  new Promise((resolve) => setTimeout(resolve, ms, value));

beforeEach(() => {
  vi.useFakeTimers();
  send.mockClear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

interface Setting {
  verifyOtp?: () => Promise<PhoneOtpResult>;
  answers?: TestAnswers;
  phone?: string;
}

function openScreen({ verifyOtp, answers, phone = "2125550123" }: Setting = {}) {
  const markAuthed = vi.spyOn(authRoutingActions, "markAuthed").mockReturnValue();
  const reports: object[] = [];
  const analytics = {
    track: async (event: string, properties?: object) => {
      reports.push({ event, ...properties });
    },
  } as unknown as AnalyticsClient;
  const backend = createTestBackend({ "GET /users/me": NEW_USER, ...answers });
  authFlow.current = {
    rawPhone: phone,
    fullPhone: phone && `+1${phone}`,
    digitCount: phone.length,
    countryCode: "US",
    resendCountdown: 0,
    canResend: true,
    resendOtp: async () => ({ success: true }),
    verifyOtp: vi.fn(verifyOtp ?? (async () => ({ success: true }))),
  };
  const screen = renderHook(useOnboardingOtpController, {
    wrapper: ({ children }) => (
      <AnalyticsProvider client={analytics}>
        <backend.wrapper>{children}</backend.wrapper>
      </AnalyticsProvider>
    ),
  });
  return {
    ...screen,
    lines: backend.lines,
    markAuthed,
    type: (code: string) => act(async () => screen.result.current.handleCodeChange(code)),
    pass: (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms)),
    reportsOf: (event: string) => reports.filter((report) => "event" in report && report.event === event),
  };
}

it("hands a new user's record on after a pause, its missing country filled in", async () => {
  const { type, pass, lines, result, markAuthed } = openScreen({
    answers: { "GET /users/me": { ...NEW_USER, country_code: "" }, "PATCH /users/me": {} },
  });
  await type("42-42");
  expect(result.current.code).toBe("4242");
  await pass(999);
  expect(result.current.verificationStatus).toBe("verified");
  expect(lines()).toContain("PATCH /users/me");
  expect(send).not.toHaveBeenCalled();
  await pass(50);
  expect(send.mock.calls).toEqual([["SUBMIT.otp", { serverContext: expect.any(Object) }]]);
  expect(markAuthed).not.toHaveBeenCalled();
});

it.each([
  { who: "a registered user with a number", record: REGISTERED, opens: "the app" },
  { who: "a registered user without one", record: NEW_USER, opens: "the registration" },
  {
    who: "a registered user whose number was revoked",
    record: { ...NEW_USER, quendo_number: "revoked-number" },
    opens: "the registration",
  },
])("opens $opens to $who", async ({ record, opens }) => {
  const { type, pass, markAuthed } = openScreen({
    answers: { "GET /users/me": record },
    verifyOtp: async () => ({ success: true, user: { id: "u", onboardingCompleted: true } }),
  });
  await type("4242");
  await pass(1100);
  expect(markAuthed.mock.calls).toEqual(opens === "the app" ? [[true]] : []);
  expect(send).toHaveBeenCalledTimes(opens === "the app" ? 0 : 1);
});

it("keeps a refused code to be mended, and counts the attempts", async () => {
  const refused = {
    success: false,
    error: "Wrong",
    failureResult: "invalid_code",
    errorCode: "INVALID_OTP",
  } as const;
  const { type, result, reportsOf } = openScreen({ verifyOtp: () => later(100, refused) });
  for (const code of ["1111", "1112"]) {
    await type(code);
    await type("9999");
    await act(() => vi.advanceTimersByTimeAsync(100));
    expect(result.current).toMatchObject({ code, error: "Wrong", verificationStatus: "idle" });
  }
  expect(reportsOf("onboarding_step_failed")).toMatchObject([
    { step: "otp_verify", result: "invalid_code", error_code: "INVALID_OTP", attempt_number: 1 },
    { attempt_number: 2 },
  ]);
  await act(() => result.current.resendOtp());
  expect(result.current).toMatchObject({ code: "", error: undefined });
});

it("gives up a hanging record for a fresh one, whatever becomes of the first", async () => {
  const answers = [() => later(9000, REGISTERED), () => later(2000, NEW_USER)];
  const { type, pass, reportsOf } = openScreen({ answers: { "GET /users/me": () => answers.shift()?.() } });
  await type("4242");
  await pass(8000);
  expect(reportsOf("onboarding_step_stalled")).toMatchObject([{ step: "ensure_user", elapsed_ms: 8000 }]);
  await pass(1500);
  expect(send).not.toHaveBeenCalled();
  await pass(1600);
  expect(send).toHaveBeenCalledOnce();
});

it("waits for a slow verification and reports it", async () => {
  const { type, pass, reportsOf } = openScreen({ verifyOtp: () => later(9000, { success: true }) });
  await type("4242");
  await pass(9000);
  expect(reportsOf("onboarding_step_stalled")).toMatchObject([{ step: "otp_verify", active_state: "otp" }]);
  expect(reportsOf("onboarding_step_completed")[0]).toMatchObject({ step: "otp_verify", duration_ms: 9000 });
});

it.each([
  ["timeout", () => Promise.reject(new TimeoutError("GET", "/users/me", 1))],
  ["server_error", () => refusal(503)],
  ["unknown", () => refusal(403)],
])("tells when the record can't be loaded: %s", async (kind, answer) => {
  const { type, pass, result, reportsOf } = openScreen({ answers: { "GET /users/me": answer } });
  await type("4242");
  await pass(100);
  expect(result.current.error).toBe("We couldn't finish verifying your account. Please try again.");
  expect(result.current.verificationStatus).toBe("idle");
  expect(reportsOf("onboarding_step_failed")).toMatchObject([{ step: "ensure_user", result: kind }]);
});

it("takes a code that has worked already when only the record failed to load", async () => {
  const answers = [() => refusal(403), () => NEW_USER];
  const verifyOtp = vi.fn(async () => ({ success: true }));
  const { type, pass } = openScreen({ verifyOtp, answers: { "GET /users/me": () => answers.shift()?.() } });
  await type("4242");
  await pass(100);
  await type("424");
  await type("4242");
  await pass(1100);
  expect(verifyOtp).toHaveBeenCalledOnce();
  expect(send).toHaveBeenCalledOnce();
});

it("changes nothing once the screen has closed", async () => {
  const { type, pass, unmount, markAuthed } = openScreen();
  await type("4242");
  await pass(500);
  unmount();
  await pass(5000);
  expect(send).not.toHaveBeenCalled();
  expect(markAuthed).not.toHaveBeenCalled();
});

it("goes back when there is no number to verify", () => {
  openScreen({ phone: "" });
  expect(send.mock.calls).toEqual([["BACK", undefined]]);
});
