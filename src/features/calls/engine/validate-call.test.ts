import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createTestBackend, refusal as refusedBy, type TestAnswers } from "#/src/api/testing";
import { MavuPermissions, type NativePermissionStatus } from "#/src/platform/permissions";
import { usePermissionsStore } from "#/src/services/permissions";
import { isEmergencyNumber } from "./emergency-number";
import { CallKind } from "./types";
import { validateCall } from "./validate-call";

const USER = {
  id: "u1",
  country_code: "US",
  calling_code: "+1",
  service_type: "ip_relay",
  is_name_valid: true,
  required_consents: ["IP Relay"],
  settings: { identity: "user" },
};
const SIGNED = { consents: [{ form_id: 2, signature_name: "Ann", created_at: "2026-01-01T00:00:00Z" }] };

function backend(user: object | undefined, answers: TestAnswers = {}) {
  createTestBackend({
    "GET /users/me": user ? { ...USER, ...user } : refusedBy(404),
    "GET /compliance/forms": { forms: [{ id: 2, name: "IP Relay" }] },
    "GET /compliance/consents": SIGNED,
    ...answers,
  });
}

const microphone = (status: NativePermissionStatus) =>
  usePermissionsStore.setState(({ statuses }) => ({ statuses: { ...statuses, microphone: status } }));

const refusal = (number: string, originScreen = "dialer"): Promise<unknown> =>
  validateCall(CallKind.Relay, number, originScreen).then(
    () => "allowed",
    (error) => error.code ?? error,
  );

beforeEach(() => microphone("granted"));
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it.each([
  ["911", "US", "1", true],
  ["+1911", "US", "+1", true],
  ["1911", "US", "1", false],
  ["+1911", "PR", "1", true],
  ["911", "PR", undefined, true],
  ["933", "CA", null, true],
  ["+972100", "IL", undefined, true],
  ["+44999", "GB", "44", true],
  ["119", "JP", "81", true],
  ["+12125550911", "US", "1", false],
  ["911", "FR", "33", false],
])("emergency number %s in %s with calling code %s: %s", (number, country, callingCode, expected) => {
  expect(isEmergencyNumber(number, country, callingCode)).toBe(expected);
});

describe("a call", () => {
  it.each([
    ["an ordinary number", "+12125550142", {}, "allowed"],
    ["no number at all", " Anonymous ", undefined, "ANONYMOUS_NUMBER"],
    ["an unknown user", "+12125550142", undefined, "USER_NOT_FOUND"],
    ["a service code", "+1611", {}, "allowed"],
    ["too short a number", "+12125", {}, "invalid-phone-number"],
    ["an unconfirmed name", "+12125550142", { is_name_valid: false }, "NAME_NOT_VALID"],
    ["help, from Puerto Rico", "+1911", { country_code: "PR", calling_code: undefined }, "EMERGENCY_NUMBER"],
    ["help, with an unconfirmed name", "911", { is_name_valid: false }, "EMERGENCY_NUMBER"],
  ])("to or with %s", async (_what, number, user, expected) => {
    backend(user);
    expect(await refusal(number)).toBe(expected);
  });

  it("needs the consent for the user's service", async () => {
    backend({ country_code: "PR" }, { "GET /compliance/consents": { consents: [] } });
    await expect(validateCall(CallKind.Relay, "+12125550142")).rejects.toMatchObject({
      code: "CONSENT_NOT_SIGNED",
      metadata: { unsignedConsent: "IP Relay", serviceType: "ip_relay" },
    });
    await expect(validateCall(CallKind.Demo, "+12125550142")).resolves.toBeUndefined();
  });

  it("asks for the microphone once, and not when it is blocked", async () => {
    backend({});
    const ask = vi.spyOn(MavuPermissions, "requestPermission").mockResolvedValue("granted");
    microphone("blocked");
    expect(await refusal("+12125550142")).toBe("microphone-permission-denied");
    expect(ask).not.toHaveBeenCalled();
    microphone("denied");
    expect(await refusal("+12125550142")).toBe("allowed");
    expect(ask).toHaveBeenCalledOnce();
  });
});

it("lets a call for help out when the consents can't be read", async () => {
  vi.useFakeTimers();
  backend({}, { "GET /compliance/consents": () => new Promise(() => {}) });
  const help = refusal("911", "emergency-location-drawer");
  await vi.advanceTimersByTimeAsync(2_500);
  expect(await help).toBe("allowed");
});

it("asks anew for the user at the next try when all answers got lost", async () => {
  vi.useFakeTimers();
  const lost = new Promise(() => {});
  const answers = [lost, lost, USER];
  backend({}, { "GET /users/me": () => answers.shift() });
  const first = refusal("+12125550142");
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await first).toBe("USER_NOT_FOUND");
  const next = refusal("+12125550142");
  await vi.advanceTimersByTimeAsync(1_000);
  expect(await next).toBe("allowed");
});
