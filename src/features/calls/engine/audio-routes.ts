import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { type AudioDevice, AudioDeviceType } from "#/src/platform/rtc/contract";
import { callActions, useCallStore } from "./store";

export type AudioRouteIcon = "wired" | "speaker" | "bluetooth" | "hearingAid" | "carAudio" | "earpiece";

const logger = getLogger("call-audio");

const ICONS: Partial<Record<AudioDeviceType, AudioRouteIcon>> = {
  [AudioDeviceType.Wired]: "wired",
  [AudioDeviceType.Speaker]: "speaker",
  [AudioDeviceType.Bluetooth]: "bluetooth",
  [AudioDeviceType.BluetoothA2DP]: "bluetooth",
  [AudioDeviceType.AirPlay]: "bluetooth",
  [AudioDeviceType.BluetoothLE]: "hearingAid",
  [AudioDeviceType.CarAudio]: "carAudio",
  [AudioDeviceType.HDMI]: "wired",
  [AudioDeviceType.USB]: "wired",
};

const RANKS: Partial<Record<AudioDeviceType, number>> = {
  [AudioDeviceType.Earpiece]: 0,
  [AudioDeviceType.Speaker]: 1,
  [AudioDeviceType.CarAudio]: 2,
};
const LAST_RANK = 99;

export function ensureAudioDevicesPopulated({ force = false }: { force?: boolean } = {}): void {
  if (!force && useCallStore.getState().audioDevices.length > 0) return;
  try {
    const { devices, selectedDevice } = MavuRtc.getAudioDevices();
    callActions.setAudioDevices(devices, selectedDevice ?? undefined);
  } catch (error) {
    logger.warn("ensureAudioDevicesPopulated failed", { error });
  }
}

/** A headset may call itself wired and yet report another type. */
export const getAudioDeviceRouteIcon = ({ name, type }: AudioDevice): AudioRouteIcon =>
  name.toLowerCase().includes("wired") ? "wired" : (ICONS[type] ?? "earpiece");

/** The phone's own routes first, Bluetooth devices last. */
export function sortAudioDevices(devices: readonly AudioDevice[]): AudioDevice[] {
  const rank = ({ type }: AudioDevice) =>
    type === AudioDeviceType.Bluetooth ? LAST_RANK + 1 : (RANKS[type] ?? LAST_RANK);
  return [...devices].sort((a, b) => rank(a) - rank(b) || a.name.localeCompare(b.name));
}
