// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { validateEmail } from "#/src/foundation/email";
import { getAuthStepFailureResult, getThrownAuthStepFailureResult } from "./auth-errors";
import { type PhoneOtpResult, usePhoneOtp } from "./phone-otp";
import { validateOtpCode, validatePhone } from "./validators";

const PHONE = "+13125550142";
const sendOtp = vi.fn();
const verify = vi.fn();

const open = () =>
  renderHook(() => usePhoneOtp({ phoneNumber: { sendOtp, verify } }), {
    wrapper: createTestBackend({}).wrapper,
  }).result;

const ask = async (request: () => Promise<PhoneOtpResult>) => {
  let result: PhoneOtpResult | undefined;
  await act(async () => {
    result = await request();
  });
  return result;
};

beforeEach(() => {
  vi.useFakeTimers();
  sendOtp.mockReset().mockResolvedValue({ error: null });
  verify.mockReset();
});
afterEach(() => {
  vi.useRealTimers();
});

test("a further code can be asked for a minute after the last one", async () => {
  const otp = open();
  expect(await ask(() => otp.current.sendOtp(PHONE))).toEqual({ success: true });
  expect(otp.current).toMatchObject({ resendCountdown: 60, canResend: false });
  expect(await ask(() => otp.current.resendOtp(PHONE))).toEqual({ success: false });
  act(() => vi.advanceTimersByTime(59_000));
  expect(otp.current.resendCountdown).toBe(1);
  act(() => vi.advanceTimersByTime(1_000));
  expect(otp.current.canResend).toBe(true);

  sendOtp.mockResolvedValueOnce({ error: { code: "TOO_MANY_ATTEMPTS" } });
  expect(await ask(() => otp.current.resendOtp(PHONE))).toMatchObject({
    error: "Too many attempts. Please wait and try again.",
    failureResult: "validation_error",
  });
  expect(otp.current.canResend).toBe(true);
  await ask(() => otp.current.resendOtp(PHONE));
  expect(otp.current.resendCountdown).toBe(60);
  expect(sendOtp).toHaveBeenCalledTimes(3);
});

test("after a code that the service no longer knows, the next one can be asked for at once", async () => {
  const otp = open();
  await ask(() => otp.current.sendOtp(PHONE));
  verify.mockResolvedValueOnce({ data: null, error: { code: "INVALID_OTP" } });
  await ask(() => otp.current.verifyOtp(PHONE, "1111"));
  expect(otp.current).toMatchObject({ resendCountdown: 60, canResend: false });
  verify.mockResolvedValueOnce({ data: null, error: { code: "OTP_NOT_FOUND" } });
  await ask(() => otp.current.verifyOtp(PHONE, "4242"));
  expect(otp.current).toMatchObject({ resendCountdown: 0, canResend: true });
  expect(await ask(() => otp.current.resendOtp(PHONE))).toEqual({ success: true });
  act(() => vi.advanceTimersByTime(1000));
  expect(otp.current.resendCountdown).toBe(59);
});

test("one request at a time, whichever it is", async () => {
  let answer = (_: object) => {};
  sendOtp.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const otp = open();
  const first = otp.current.sendOtp(PHONE);
  expect(await otp.current.sendOtp(PHONE)).toEqual({ success: false });
  expect(await otp.current.verifyOtp(PHONE, "4242")).toEqual({ success: false });
  await act(async () => {
    answer({ error: null });
    await first;
  });
  expect(sendOtp).toHaveBeenCalledTimes(1);
  expect(verify).not.toHaveBeenCalled();
});

test("tells who signed in, or why nobody did", async () => {
  const otp = open();
  const check = () => ask(() => otp.current.verifyOtp(PHONE, "4242"));
  const user = { id: "u", onboardingCompleted: true };
  verify.mockResolvedValueOnce({ data: { user, isNewUser: false }, error: null });
  expect(await check()).toEqual({ success: true, isNewUser: false, user });

  verify.mockResolvedValueOnce({ data: null, error: { code: "REGION_NOT_SUPPORTED" } });
  expect(await check()).toEqual({
    success: false,
    error: "Verification failed.",
    failureResult: "validation_error",
    errorCode: "REGION_NOT_SUPPORTED",
  });

  verify.mockRejectedValueOnce(new TypeError("Failed to fetch"));
  expect(await check()).toEqual({
    success: false,
    error: "We couldn't verify your code. Please check your connection and try again.",
    failureResult: "network_error",
  });

  sendOtp.mockResolvedValueOnce({ error: { code: "REGION_NOT_SUPPORTED", message: "Not there" } });
  expect(await ask(() => otp.current.sendOtp(PHONE))).toMatchObject({
    error: "Not there",
    failureReason: "geoPermissionsBlocked",
  });
});

test("counts failures by their code, else by their message", () => {
  expect(getAuthStepFailureResult({ code: "NEW_CODE", message: "timed out" })).toBe("unknown");
  expect(getAuthStepFailureResult({ message: "Request Timed Out" })).toBe("timeout");
  expect(getThrownAuthStepFailureResult(new DOMException("stopped", "AbortError"))).toBe("timeout");
  expect(getThrownAuthStepFailureResult("device offline")).toBe("network_error");
});

test("checks what was typed", () => {
  const invalidPhone = "Please enter a valid phone number.";
  expect(["", "+1 23-45", "123456", "(123) 4567", "1".repeat(15), "1".repeat(16)].map(validatePhone)).toEqual(
    ["Please enter a phone number.", invalidPhone, invalidPhone, undefined, undefined, invalidPhone],
  );
  expect(["424", "4242"].map(validateOtpCode)).toEqual(["Please enter the 4-digit code.", undefined]);
  const invalidEmail = "Please enter a valid email address.";
  expect([" ", " a@b.co ", "a@b", "a b@c.de"].map(validateEmail)).toEqual([
    "Please enter your email address.",
    undefined,
    invalidEmail,
    invalidEmail,
  ]);
});
