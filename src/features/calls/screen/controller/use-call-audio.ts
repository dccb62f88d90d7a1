import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { type AudioDevice, AudioDeviceType } from "#/src/platform/rtc/contract";
import { callActions, useCallStore } from "../../engine/store";

const logger = getLogger("call-audio");

/** Shows the route that is really in use. */
function readRouteAgain(): void {
  try {
    const { devices, selectedDevice } = MavuRtc.getAudioDevices();
    callActions.setAudioDevices(devices, selectedDevice ?? undefined);
  } catch (rollbackError) {
    logger.warn("rollback re-query failed", { rollbackError });
  }
}

async function selectAudioDevice(device: AudioDevice): Promise<void> {
  const { id: deviceId, type: deviceType } = device;
  logger.info("selectAudioDevice", {
    deviceType,
    availableDevices: useCallStore.getState().audioDevices.length,
  });
  callActions.setSelectedAudioDevice(device);
  try {
    await MavuRtc.selectAudioDevice(deviceId);
  } catch (error) {
    readRouteAgain();
    logger.error("failed to select audio device", { deviceId, deviceType, error });
  }
}

async function selectAudioDeviceById(deviceId: string): Promise<void> {
  const device = useCallStore.getState().audioDevices.find(({ id }) => id === deviceId);
  if (device) return selectAudioDevice(device);
  logger.info("selectAudioDeviceById skipped — device not found", { deviceId });
}

/** Between the loudspeaker and the ear. */
export async function toggleAudioRoute(): Promise<void> {
  const { audioDevices, selectedAudioDevice } = useCallStore.getState();
  if (!selectedAudioDevice || audioDevices.length < 2) {
    logger.info("toggleAudioRoute skipped", {
      hasSelected: Boolean(selectedAudioDevice),
      deviceCount: audioDevices.length,
    });
    return;
  }
  const currentType = selectedAudioDevice.type;
  const firstOf = (wanted: AudioDeviceType) => audioDevices.find(({ type }) => type === wanted);
  const [targetType, device] =
    currentType === AudioDeviceType.Speaker
      ? [AudioDeviceType.Earpiece, firstOf(AudioDeviceType.Earpiece) ?? firstOf(AudioDeviceType.Wired)]
      : [AudioDeviceType.Speaker, firstOf(AudioDeviceType.Speaker)];
  if (device) return selectAudioDevice(device);
  logger.info("toggleAudioRoute — no device found for target type", { targetType, currentType });
}

const audioControls = { selectAudioDevice, selectAudioDeviceById, toggleAudioRoute };

export const useCallAudio = () => audioControls;
