import { type AudioDevice, type AudioDevicesRecord, AudioDeviceType } from "./contract";

const device = (type: AudioDeviceType, name: string): AudioDevice => ({
  id: `${type}:${name}`,
  name,
  type,
  uid: name,
});

/** Where the sound of calls goes: a plugged-in device takes over, and hands back when it leaves. */
export function createAudioRoutes(changed: (record: AudioDevicesRecord) => void) {
  const earpiece = device(AudioDeviceType.Earpiece, "Phone");
  let devices = [earpiece, device(AudioDeviceType.Speaker, "Speaker")];
  let selected = earpiece;
  const record = (): AudioDevicesRecord => ({ devices, selectedDevice: selected });
  return {
    record,
    select(id: string): void {
      const chosen = devices.find((each) => each.id === id);
      if (!chosen) throw new Error(`No audio device ${id}`);
      selected = chosen;
      changed(record());
    },
    connect(type: AudioDeviceType, name: string): void {
      selected = device(type, name);
      devices = [...devices, selected];
      changed(record());
    },
    disconnect(name: string): void {
      devices = devices.filter((each) => each.name !== name);
      if (selected.name === name) selected = earpiece;
      changed(record());
    },
  };
}
