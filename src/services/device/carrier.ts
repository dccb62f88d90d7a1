/*
 * Reads the SIM's facts from the phone, keeps them in a store and reports them to the backend. A
 * reading goes to the store first and then to the report callback, which sends it when syncing is
 * on, the user's id is known and the facts differ from the last report. The store is therefore
 * filled even while nothing may be sent.
 */
import { useMutation } from "@tanstack/react-query";
import { useEffect, useEffectEvent, useRef } from "react";
import { create } from "zustand";
import { useMavuClient } from "#/src/api/client-provider";
import { patchDeviceMobileCarrierMutation } from "#/src/api/options";
import { useGetUser } from "#/src/api/queries/user";
import type { DeviceMobileCarrierBody } from "#/src/api/types";
import { withDevtools } from "#/src/foundation/debug";
import { appState } from "#/src/platform/app-state";
import { type DeviceCarrierInfo, MavuMobileCarrierModule } from "#/src/platform/carrier";
import type { Subscription } from "#/src/platform/subscription";
import { getCountryAllowlist, getScamDetectionConfig } from "./scam-detection-config";

interface CarrierState {
  displayName: string | null;
  mobileCountryCode: string | null;
  mobileNetworkCode: string | null;
  isoCountryCode: string | null;
  simState: string;
  /**
   * True for the "ready" state alone; any other state, "unknown" included, counts as no usable
   * SIM.
   */
  simPresent: boolean;
  /** Whether the phone has been asked yet. */
  hydrated: boolean;
}

const INITIAL_STATE: CarrierState = {
  displayName: null,
  mobileCountryCode: null,
  mobileNetworkCode: null,
  isoCountryCode: null,
  simState: "unknown",
  simPresent: false,
  hydrated: false,
};

export const useCarrierStore = create<CarrierState>()(
  withDevtools(() => INITIAL_STATE, { name: "ScamDetectionCarrierStore" }),
);

const carrierActions = {
  applyCarrierInfo: (info: DeviceCarrierInfo) =>
    useCarrierStore.setState({
      displayName: info.carrierName,
      mobileCountryCode: info.mobileCountryCode,
      mobileNetworkCode: info.mobileNetworkCode,
      isoCountryCode: info.isoCountryCode,
      simState: info.simState,
      simPresent: info.simState === "ready",
      hydrated: true,
    }),
  reset: () => useCarrierStore.setState(INITIAL_STATE),
};

/** Reads the SIM's facts now. Never throws: what cannot be read stays as it was. */
export function refreshCarrierInfo(onInfo?: (info: DeviceCarrierInfo) => void): void {
  // The callback runs inside the try as well, so an error it throws is logged here too, by which
  // time the store already holds the new facts.
  try {
    const info = MavuMobileCarrierModule.getCarrierInfo();
    carrierActions.applyCarrierInfo(info);
    onInfo?.(info);
  } catch (error) {
    getScamDetectionConfig().logger.warn("carrier-refresh failed", { error });
  }
}

/**
 * Without both network codes the answer is "no-sim", even if a country is given. Otherwise the
 * country is compared in lower case: "PL" becomes "pl", which the default production list lacks,
 * so it gives "blocked-country". An unknown country counts as "valid".
 */
function resolveCarrierState(info: DeviceCarrierInfo): DeviceMobileCarrierBody["state"] {
  if (!info.mobileCountryCode && !info.mobileNetworkCode) return "no-sim";
  const country = info.isoCountryCode?.toLowerCase();
  return !country || getCountryAllowlist().includes(country) ? "valid" : "blocked-country";
}

export const toDeviceMobileCarrierBody = (info: DeviceCarrierInfo): DeviceMobileCarrierBody => ({
  carrier_display_name: info.carrierName ?? "",
  iso_country_code: info.isoCountryCode ?? "",
  state: resolveCarrierState(info),
  mobile_country_code: info.mobileCountryCode ?? "",
  mobile_network_code: info.mobileNetworkCode ?? "",
});

function useUpdateDeviceMobileCarrier() {
  return useMutation({
    ...patchDeviceMobileCarrierMutation({ client: useMavuClient() }),
    mutationKey: ["carriers", "device"],
    meta: { silent: true },
  });
}

/** Some phones report each new reading of the SIM; the others are asked at every return to the app. */
function onCarrierFacts(refresh: () => void): Subscription {
  // On this path nothing is read up front; the first refresh comes with the first reading the
  // module reports.
  if (MavuMobileCarrierModule.onReading) return MavuMobileCarrierModule.onReading(refresh);
  refresh();
  return appState.onChange((state) => {
    if (state === "active") refresh();
  });
}

/** Keeps the facts fresh, and with `syncEnabled` tells the backend when they or the user changed. */
export function useCarrierRefresh({ syncEnabled }: { syncEnabled: boolean }): void {
  const { data: userId } = useGetUser((user) => user.id, { enabled: syncEnabled });
  const { mutate } = useUpdateDeviceMobileCarrier();
  // Remembers just the latest report, so facts that go from A to B and back to A are sent three
  // times. A ref is enough, as nothing on screen depends on it.
  const lastReport = useRef<string>(undefined);

  // An effect event sees the current syncEnabled and userId without being a dependency of the
  // subscribing effect.
  const report = useEffectEvent((info: DeviceCarrierInfo) => {
    if (!syncEnabled || !userId) return;
    const body = toDeviceMobileCarrierBody(info);
    // The user's id is part of the key, so the same SIM is reported again after a change of user.
    const key = JSON.stringify({ body, userId });
    if (key === lastReport.current) return;
    // Set before the request is answered, so equal readings that arrive meanwhile are not sent
    // twice.
    lastReport.current = key;
    mutate(
      { body },
      {
        onError: (error) => {
          // Forgetting the key lets the next equal reading try again; the comparison keeps a newer
          // report's key from being erased.
          if (lastReport.current === key) lastReport.current = undefined;
          getScamDetectionConfig().logger.warn("carrier backend sync failed", { error });
        },
      },
    );
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another user needs another report
  useEffect(() => {
    const subscription = onCarrierFacts(() => refreshCarrierInfo((info) => report(info)));
    return () => subscription.remove();
  }, [syncEnabled, userId]);
}
