import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal } from "#/src/api/testing";
import { CallForwardingModule } from "#/src/platform/call-forwarding";
import { MavuPermissions } from "#/src/platform/permissions";
import { CALL_FORWARDING_CARRIERS } from "./carrier-table";
import { runCallForwardingAction } from "./run-call-forwarding-action";

const sendUssdCode = vi.spyOn(CallForwardingModule, "sendUssdCode");
const sendPhoneCallStrict = vi.spyOn(CallForwardingModule, "sendPhoneCallStrict");
const checkPermission = vi.spyOn(MavuPermissions, "checkPermission");
const requestPermission = vi.spyOn(MavuPermissions, "requestPermission");

beforeEach(() => {
  vi.clearAllMocks();
  sendUssdCode.mockResolvedValue({});
  sendPhoneCallStrict.mockResolvedValue({});
  checkPermission.mockResolvedValue("granted");
});
afterEach(() => vi.useRealTimers());

const carrier = (name: string) => {
  const found = CALL_FORWARDING_CARRIERS.find((candidate) => candidate.name === name);
  if (!found) throw new Error(name);
  return found;
};
const userWith = (quendo_number: string, calling_code = "+1") =>
  createTestBackend({ "GET /users/me": { quendo_number, calling_code } });
const dialled = () => [...sendUssdCode.mock.calls, ...sendPhoneCallStrict.mock.calls].map(([code]) => code);

it.each([
  ["att", "+12125550100", "1", "*21*2125550100#", "#21#"],
  ["verizon", "+12125550100", "+1", "*722125550100", "*73"],
  ["pelephone", " +972501234567 ", "972", "*21*0501234567#", "#21#"],
  ["att", "+442071234567", "1", "*21*+442071234567#", "#21#"],
])("gives %s its codes for %s", async (name, number, callingCode, enable, disable) => {
  userWith(number, callingCode);
  expect(await runCallForwardingAction(carrier(name), "enable")).toBe(true);
  expect(await runCallForwardingAction(carrier(name), "disable")).toBe(true);
  expect(dialled()).toEqual([enable, disable]);
});

it.each(["", "+1", "revoked-number", "+1212555#*21*9005550100", "+1212555*", "+1 212 555"])(
  'forwards no calls to "%s"',
  async (number) => {
    userWith(number);
    expect(await runCallForwardingAction(carrier("att"), "enable")).toBe(false);
    expect(dialled()).toEqual([]);
  },
);

it("switches off while the user can't be read", async () => {
  createTestBackend({ "GET /users/me": () => refusal(403) });
  expect(await runCallForwardingAction(carrier("att"), "enable")).toBe(false);
  expect(await runCallForwardingAction(carrier("att"), "disable")).toBe(true);
});

it("dials nothing without permission", async () => {
  checkPermission.mockResolvedValue("denied");
  requestPermission.mockResolvedValue("blocked");
  expect(await runCallForwardingAction(carrier("att"), "disable")).toBe(false);
  expect(dialled()).toEqual([]);
});

it("takes an error of any kind for a failure, and a call that doesn't begin in time", async () => {
  sendUssdCode.mockResolvedValue({ error: undefined });
  expect(await runCallForwardingAction(carrier("att"), "disable")).toBe(false);
  vi.useFakeTimers();
  sendPhoneCallStrict.mockReturnValue(new Promise(() => {}));
  const run = runCallForwardingAction(carrier("verizon"), "disable");
  await vi.advanceTimersByTimeAsync(8000);
  expect(await run).toBe(false);
});
