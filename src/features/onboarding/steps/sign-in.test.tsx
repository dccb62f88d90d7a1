// @vitest-environment jsdom
import { act, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { TimeoutError } from "#/src/api/errors";
import { refusal, type TestAnswers } from "#/src/api/testing";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { OnboardingFlow, useSnapshot } from "../machine/flow";
import { OtpScreen } from "./otp/otp-screen";
import { PhoneScreen } from "./phone/phone-screen";
import { openStep } from "./testing";

vi.mock("expo-router", () => ({
  useIsFocused: () => true,
  useFocusEffect: () => {},
  useRouter: () => ({ navigate: () => {} }),
  router: {},
}));

const PHONE = "onboarding.phone.input-text";
const CODE = "onboarding.otp.input-input";
const NEW_USER = { id: "u", country_code: "US" };
const REGISTERED = { ...NEW_USER, quendo_number: "+12125550199" };

const later = <Value,>(ms: number, value: Value): Promise<Value> =>
  new Promise((resolve) => setTimeout(resolve, ms, value));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  useAuthRoutingStore.setState(useAuthRoutingStore.getInitialState());
});

function SignIn() {
  const step = useSnapshot(({ value }) => value);
  if (step === "phone") return <PhoneScreen />;
  return step === "otp" ? <OtpScreen /> : null;
}

interface Answer {
  data?: object;
  error: { code?: string; message?: string } | null;
}

interface Setting {
  sendOtp?: () => Promise<Answer>;
  verify?: (entry: { code: string }) => Promise<Answer>;
  answers?: TestAnswers;
}

function openSignIn({ sendOtp, verify, answers }: Setting = {}) {
  const phoneNumber = {
    sendOtp: vi.fn(sendOtp ?? (async () => ({ error: null }))),
    verify: vi.fn(verify ?? (async () => ({ data: {}, error: null }))),
  };
  const step = openStep(null, <SignIn />, {
    context: { authEntryCompleted: false, name: "" },
    auth: { phoneNumber },
    answers: { "GET /users/me": NEW_USER, "PATCH /users/me": {}, ...answers },
  });
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  return {
    ...step,
    ...phoneNumber,
    pass,
    call: async (digits: string) => {
      step.type(PHONE, digits);
      await step.enter(PHONE);
      await pass(0);
    },
    enterCode: async (code: string) => {
      step.type(CODE, code);
      await pass(0);
    },
    alert: () => screen.queryByRole("alert")?.textContent ?? "",
    reportsOf: (event: string) => step.reports.filter((report) => report.event === event),
  };
}

async function openCode(setting?: Setting) {
  const signIn = openSignIn(setting);
  await signIn.call("2125550123");
  expect(signIn.step()).toBe("otp");
  return signIn;
}

it.each([
  ["2125550123", "US", "+12125550123"],
  ["7872345678", "PR", "+17872345678"],
  ["+44 20 7946 0958", "GB", "+442079460958"],
])("sends a code to %s and goes on with its own region %s", async (typed, countryCode, phoneNumber) => {
  const { call, sendOtp, step, context, reports } = openSignIn();
  await call(typed);
  expect(sendOtp.mock.calls).toEqual([[{ phoneNumber }]]);
  expect(step()).toBe("otp");
  expect(context()).toMatchObject({ countryCode });
  expect(reports.map(({ event }) => event)).toEqual([
    "onboarding_step_started",
    "onboarding_step_completed",
    "phone_number_verification_initiated",
  ]);
});

it("leaves for the waitlist only from a country without the service", async () => {
  const refused = async () => ({ error: { code: "REGION_NOT_SUPPORTED", message: "Blocked" } });
  const { call, step, context, alert } = openSignIn({ sendOtp: refused });
  await call("4165550123");
  expect([step(), alert()]).toEqual(["phone", expect.stringContaining("Blocked")]);
  await call("8765550123");
  expect(step()).toEqual({ "acquire-number": "waitlist-eligible" });
  expect(context()).toMatchObject({ countryCode: "JM", waitlistPhoneNumber: "+18765550123" });
});

it("sends no code to what can't be a number", async () => {
  const { call, alert, sendOtp } = openSignIn();
  await call("212");
  expect(alert()).toContain("Please enter a valid phone number.");
  expect(sendOtp).not.toHaveBeenCalled();
});

it("hands a new user's record on after a pause, its missing country filled in", async () => {
  const { enterCode, pass, sent, step } = await openCode({
    answers: { "GET /users/me": { ...NEW_USER, country_code: "" } },
  });
  await enterCode("42-42");
  await pass(990);
  expect(sent).toContainEqual({ line: "PATCH /users/me", body: { country_code: "US" } });
  expect(step()).toBe("otp");
  await pass(100);
  expect(step()).toBe("name-capture");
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
  const { enterCode, pass, step } = await openCode({
    answers: { "GET /users/me": record },
    verify: async () => ({ data: { user: { id: "u", onboardingCompleted: true } }, error: null }),
  });
  await enterCode("4242");
  await pass(1100);
  expect(useAuthRoutingStore.getState().onboarded).toBe(opens === "the app");
  expect(step()).toBe(opens === "the app" ? "otp" : "name-capture");
});

it("keeps a refused code to be mended, and counts the attempts", async () => {
  const { enterCode, pass, alert, reportsOf, press } = await openCode({
    verify: () => later(100, { error: { code: "INVALID_OTP" } }),
  });
  const field = () => screen.getByTestId<HTMLInputElement>(CODE).value;
  for (const code of ["1111", "1112"]) {
    await enterCode(code);
    await enterCode("9999");
    await pass(100);
    expect(field()).toBe(code);
    expect(alert()).toContain("That code is incorrect. Please try again.");
    expect(screen.queryByTestId("onboarding.otp.try-again")).toBeNull();
  }
  expect(reportsOf("onboarding_step_failed")).toMatchObject([
    { step: "otp_verify", result: "invalid_code", error_code: "INVALID_OTP", attempt_number: 1 },
    { attempt_number: 2 },
  ]);
  await pass(60_000);
  await press("onboarding.otp.resend");
  await pass(0);
  expect([field(), alert()]).toEqual(["", ""]);
});

it("takes a long code four digits at a time, from the first ones again if it was wrong", async () => {
  const refuse = (code: string) => async () => ({ error: { code } });
  const answers = [
    refuse("LONG_OTP_INCOMPLETE"),
    () => Promise.reject(new TypeError("Failed to fetch")),
    refuse("LONG_OTP_INCOMPLETE"),
    refuse("LONG_OTP_INVALID"),
    refuse("LONG_OTP_INCOMPLETE"),
  ];
  const { enterCode, press, alert, verify } = await openCode({
    verify: () => answers.shift()?.() ?? Promise.resolve({ data: {}, error: null }),
  });
  await enterCode("1234");
  expect(alert()).toContain("Please enter its next four digits.");
  expect(screen.getByTestId<HTMLInputElement>(CODE).value).toBe("");
  expect(screen.queryByTestId("onboarding.otp.try-again")).toBeNull();
  await enterCode("5678");
  await press("onboarding.otp.try-again");
  await enterCode("9013");
  expect(alert()).toContain("Please enter it from its start.");
  await enterCode("1234");
  await enterCode("5678");
  const sent = ["1234", "12345678", "12345678", "123456789013", "1234", "12345678"];
  expect(verify.mock.calls).toEqual(sent.map((code) => [{ phoneNumber: "+12125550123", code }]));
});

it("takes a long code that is pasted whole", async () => {
  const { enterCode, pass, alert, verify } = await openCode({
    verify: async ({ code }) => ({ error: code.length < 12 ? { code: "LONG_OTP_INCOMPLETE" } : null }),
  });
  await enterCode("1234 5678 9012");
  await pass(10);
  expect(verify).toHaveBeenLastCalledWith({ phoneNumber: "+12125550123", code: "123456789012" });
  expect(alert()).toBe("");
});

it("sends a code once more that got lost on its way", async () => {
  let isOffline = true;
  const { enterCode, pass, press, alert, step, verify } = await openCode({
    verify: async () => {
      if (isOffline) throw new TypeError("Failed to fetch");
      return { data: {}, error: null };
    },
  });
  await enterCode("4242");
  expect(alert()).toContain("Please check your connection and try again.");
  isOffline = false;
  await press("onboarding.otp.try-again");
  await pass(1100);
  expect(verify).toHaveBeenCalledTimes(2);
  expect(step()).toBe("name-capture");
});

it("gives up a hanging record for a fresh one, whatever becomes of the first", async () => {
  const hang = () => later(9000, REGISTERED);
  const answers = [hang, hang, () => later(2000, NEW_USER)];
  const { enterCode, pass, reportsOf, step } = await openCode({
    answers: { "GET /users/me": () => answers.shift()?.() },
  });
  await enterCode("4242");
  await pass(8000);
  expect(reportsOf("onboarding_step_stalled")).toMatchObject([{ step: "ensure_user", elapsed_ms: 8000 }]);
  await pass(1500);
  expect(step()).toBe("otp");
  await pass(1600);
  expect(step()).toBe("name-capture");
});

it("waits for a slow verification and reports it", async () => {
  const { enterCode, pass, reportsOf } = await openCode({
    verify: () => later(9000, { data: {}, error: null }),
  });
  await enterCode("4242");
  await pass(9000);
  expect(reportsOf("onboarding_step_stalled")).toMatchObject([{ step: "otp_verify", active_state: "otp" }]);
  expect(reportsOf("onboarding_step_completed")).toContainEqual(
    expect.objectContaining({ step: "otp_verify", duration_ms: 9000 }),
  );
});

it.each([
  ["timeout", () => Promise.reject(new TimeoutError("GET", "/users/me", 1))],
  ["server_error", () => refusal(503)],
  ["unknown", () => refusal(403)],
])("checks a code that worked only once when the record can't be loaded: %s", async (result, fail) => {
  let answer: () => unknown = fail;
  const { enterCode, pass, press, alert, reportsOf, verify, step } = await openCode({
    answers: { "GET /users/me": () => answer() },
  });
  await enterCode("4242");
  await pass(100);
  expect(alert()).toContain("We couldn't finish verifying your account. Please try again.");
  expect(reportsOf("onboarding_step_failed")).toMatchObject([{ step: "ensure_user", result }]);
  answer = () => NEW_USER;
  await press("onboarding.otp.try-again");
  await pass(1100);
  expect(verify).toHaveBeenCalledOnce();
  expect(step()).toBe("name-capture");
});

it("changes nothing once the screen has closed", async () => {
  const { enterCode, pass, show, step } = await openCode();
  await enterCode("4242");
  await pass(500);
  show(null);
  await pass(5000);
  expect(step()).toBe("otp");
});

it("goes back when there is no number to verify", () => {
  const { step } = openSignIn();
  act(() => OnboardingFlow.send({ type: "SUBMIT.phoneNumber" }));
  expect(step()).toBe("phone");
});
