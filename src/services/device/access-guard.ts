/*
 * Decides whether the app may be used on this phone by this user. The main hook keeps the carrier
 * facts fresh, gathers the debug override, the device query, the stored SIM country and the user's
 * flags, and lets a pure function pick one reason from them. The configuration must be set before
 * these hooks render, because reading it throws otherwise.
 */
import { useEffect, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { useDebugOverrides } from "#/src/foundation/debug";
import { isEmulator } from "#/src/platform/device-info/facts";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { useCarrierRefresh, useCarrierStore } from "./carrier";
import { readDeviceIdentity, useIsDeviceBlocked } from "./registration";
import { getCountryAllowlist, getScamDetectionConfig } from "./scam-detection-config";

/** "no-sim" comes from the debug tools alone. */
export type BlockReason = "none" | "suspended" | "country" | "no-sim" | "emulator";

interface BlockInputs {
  bypassBlock: boolean;
  userSuspended: boolean;
  deviceBlocked: boolean;
  /** Before someone is signed in and registered, only the backend's word counts. */
  carrierRulesEnabled: boolean;
  isEmulator: boolean;
  carrierCountry: string | null;
  env: string;
  isE2E: boolean;
  countryAllowlist: readonly string[];
}

/**
 * The order of the checks decides which reason wins: a bypass beats everything, and a suspended
 * user with a "pl" SIM in production gets "suspended", not "country".
 */
export function resolveBlockReason(inputs: BlockInputs): BlockReason {
  const isProduction = inputs.env === "production";
  if (inputs.bypassBlock) return "none";
  // Production ignores the E2E flag, so setting it there lifts no block.
  if (!isProduction && inputs.isE2E) return "none";
  if (inputs.userSuspended || inputs.deviceBlocked) return "suspended";
  if (!inputs.carrierRulesEnabled) return "none";
  if (isProduction && inputs.isEmulator) return "emulator";
  // A null or empty country passes, so a SIM that has not been read blocks nobody.
  if (inputs.carrierCountry && !inputs.countryAllowlist.includes(inputs.carrierCountry)) return "country";
  return "none";
}

function useDeviceBlockedQuery() {
  // The initializer runs once per mount, which keeps the query's inputs the same across renders.
  const [{ id, buildNumber, buildVersion }] = useState(readDeviceIdentity);
  return useIsDeviceBlocked(id, buildNumber, buildVersion);
}

/** Asks whether this device is blocked before anyone signs in. */
export function usePreAuthQueries(): void {
  // Passes the same inputs as useBlockReason, so both read one cached answer.
  useDeviceBlockedQuery();
}

function useBlockReason({ carrierRulesEnabled }: { carrierRulesEnabled: boolean }): BlockReason {
  const { env, isE2E } = getScamDetectionConfig();
  const { forceReason } = useDebugOverrides("scam-detection");
  const device = useDeviceBlockedQuery();
  const carrierCountry = useCarrierStore((state) => state.isoCountryCode);
  const isSignedIn = useAuthRoutingStore(({ status }) => status !== "unauthed");
  const { data } = useGetUser(({ suspended, bypass_block }) => ({ suspended, bypass_block }), {
    enabled: isSignedIn,
  });
  // A query that is switched off goes on showing its last answer.
  const user = isSignedIn ? data : undefined;

  // A forced reason wins even over the user's bypass; "off" counts as no override.
  if (forceReason && forceReason !== "off") return forceReason as BlockReason;
  return resolveBlockReason({
    bypassBlock: Boolean(user?.bypass_block),
    userSuspended: Boolean(user?.suspended),
    deviceBlocked: Boolean(device.data?.blocked),
    carrierRulesEnabled,
    isEmulator: isEmulator(),
    carrierCountry,
    env,
    isE2E,
    countryAllowlist: getCountryAllowlist(),
  });
}

/** Why the app may not be used now. Each new reason is recorded once. */
export function useScamDetection({ carrierRulesEnabled }: { carrierRulesEnabled: boolean }): BlockReason {
  useCarrierRefresh({ syncEnabled: carrierRulesEnabled });
  const reason = useBlockReason({ carrierRulesEnabled });

  // Re-renders with an unchanged reason record nothing, while "suspended", "none", "suspended"
  // gives two records.
  useEffect(() => {
    if (reason === "none") return;
    const { analytics, logger } = getScamDetectionConfig();
    analytics.trackBlocked({ reason });
    logger.info("user blocked", { reason });
  }, [reason]);

  return reason;
}
