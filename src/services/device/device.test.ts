/*
 * Checks the rules that block a user, the country lists, the SIM report, the carrier store and the
 * device payload, mostly through plain functions without rendering. Configuration and carrier
 * store are module state shared by the tests: the configuration is set to production again before
 * each one, while the carrier store keeps what earlier tests put there.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { getLogger } from "#/src/foundation/logger";
import type { DeviceCarrierInfo } from "#/src/platform/carrier";
import { MavuMobileCarrierModule } from "#/src/platform/carrier";
import { createPermissionRecord } from "#/src/services/permissions";
import { type BlockReason, resolveBlockReason } from "./access-guard";
import { refreshCarrierInfo, toDeviceMobileCarrierBody, useCarrierStore } from "./carrier";
import { buildDevicePayload } from "./payload";
import {
  configureScamDetection,
  getCountryAllowlist,
  getDefaultCountryAllowlist,
} from "./scam-detection-config";

/**
 * Leaving out the list passes undefined, which selects the default list of the given environment.
 */
const configure = (env: string, countryAllowlist?: string[]) =>
  configureScamDetection({
    env,
    isE2E: false,
    logger: getLogger("test"),
    analytics: { trackBlocked: () => {} },
    countryAllowlist,
  });

beforeEach(() => configure("production"));

/**
 * Inputs that block nobody. Each row below changes just the fields it is about, so the expected
 * reason follows from those changes.
 */
const usable = {
  bypassBlock: false,
  userSuspended: false,
  deviceBlocked: false,
  carrierRulesEnabled: true,
  isEmulator: false,
  carrierCountry: "us",
  env: "production",
  isE2E: false,
};

// Rows with two causes at once pin the order of the checks: a suspended user with a "pl" SIM must
// get "suspended", and an exempt one passes despite suspension and emulator.
test.each<[string, Partial<typeof usable>, BlockReason]>([
  ["nothing speaks against it", {}, "none"],
  ["the user is suspended", { userSuspended: true }, "suspended"],
  ["the device is blocked before sign-in", { deviceBlocked: true, carrierRulesEnabled: false }, "suspended"],
  ["a suspended user travels", { userSuspended: true, carrierCountry: "pl" }, "suspended"],
  ["the user is exempt", { bypassBlock: true, userSuspended: true, isEmulator: true }, "none"],
  ["a production build runs on an emulator", { isEmulator: true }, "emulator"],
  ["the same happens before registration", { isEmulator: true, carrierRulesEnabled: false }, "none"],
  ["a test build runs on an emulator", { isEmulator: true, env: "staging" }, "none"],
  ["the SIM is from a country not served", { carrierCountry: "pl" }, "country"],
  ["that country is open to test builds", { carrierCountry: "pl", env: "staging" }, "none"],
  ["there is no SIM", { carrierCountry: "" }, "none"],
  ["a test run is suspended", { userSuspended: true, env: "staging", isE2E: true }, "none"],
  ["the shipped build claims a test run", { userSuspended: true, isE2E: true }, "suspended"],
])("the app when %s", (_case, changes, reason) => {
  const inputs = { ...usable, ...changes };
  // The list follows the row's own environment, which is why "pl" is blocked in production and
  // passes in staging.
  expect(resolveBlockReason({ ...inputs, countryAllowlist: getDefaultCountryAllowlist(inputs.env) })).toBe(
    reason,
  );
});

test("a configured list of countries holds even when it is empty", () => {
  // An empty array is not nullish, so it stands as "no country allowed" and doesn't fall back to
  // the defaults.
  configure("staging", []);
  expect(getCountryAllowlist()).toEqual([]);
  configure("staging");
  expect(getCountryAllowlist()).toContain("ch");
});

/**
 * The missing name is deliberate: it must reach the backend as an empty string in each row below.
 */
const sim: DeviceCarrierInfo = {
  carrierName: null,
  isoCountryCode: "us",
  mobileCountryCode: "310",
  mobileNetworkCode: "260",
  simState: "ready",
  phoneType: "gsm",
  slotIndex: 0,
  isEmbedded: null,
};

// Case is ignored for the decision but kept in the report, so "US" is valid and sent as "US". In
// the last row null and "" both count as a missing code, which gives "no-sim" although the country
// is still sent.
test.each([
  [{}, "valid", "us"],
  [{ isoCountryCode: "US" }, "valid", "US"],
  [{ isoCountryCode: null }, "valid", ""],
  [{ isoCountryCode: "pl" }, "blocked-country", "pl"],
  [{ mobileCountryCode: null, mobileNetworkCode: "" }, "no-sim", "us"],
])("the backend hears of a SIM with %o", (facts, state, country) => {
  expect(toDeviceMobileCarrierBody({ ...sim, ...facts })).toMatchObject({
    state,
    iso_country_code: country,
    carrier_display_name: "",
  });
});

test("facts that cannot be read stay as they were", () => {
  // Fills the store with a successful reading first, so there is something for the failure to
  // leave alone.
  refreshCarrierInfo();
  const before = useCarrierStore.getState();
  expect(before).toMatchObject({ isoCountryCode: "us", simPresent: true, hydrated: true });
  // Fails a single call, so later readings work again.
  vi.spyOn(MavuMobileCarrierModule, "getCarrierInfo").mockImplementationOnce(() => {
    throw new Error("no permission");
  });
  refreshCarrierInfo();
  // Compares by identity: the failed reading must not write to the store at all, not even equal
  // values.
  expect(useCarrierStore.getState()).toBe(before);
});

test("a device's record names its permissions as the backend does", () => {
  // One permission is set to "unavailable" to show that it is dropped while the granted ones stay.
  const permissions = { ...createPermissionRecord("granted"), speech_recognition: "unavailable" } as const;
  const payload = buildDevicePayload({ deviceToken: null }, permissions, "staging");
  // The missing push token is sent as an empty string, not as null.
  expect(payload).toMatchObject({ fcm_token: "", app_build_number: 1, env: "staging", active: true });
  expect(payload.permissions).toHaveProperty("app_tracking_transparency", "granted");
  expect(payload.permissions).not.toHaveProperty("att");
  expect(payload.permissions).not.toHaveProperty("speech_recognition");
});
