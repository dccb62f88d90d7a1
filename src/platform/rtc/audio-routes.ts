import { type AudioDevice, type AudioDevicesRecord, AudioDeviceType } from "./contract";

const device = (type: AudioDeviceType, name: string): AudioDevice => ({
  id: `${type}:${name}`,
  name,
  type,
  uid: name,
});

/** Where the sound of calls goes: a plugged-in device takes over, and hands back when it leaves. */
export function createAudioRoutes(changed: (record: AudioDevicesRecord) => void) {
  // Calls begin on the speaker: the user reads captions, and with the earpiece a phone at the ear turns its screen off.
  const speaker = device(AudioDeviceType.Speaker, "Speaker");
  let devices = [device(AudioDeviceType.Earpiece, "Phone"), speaker];
  let selected = speaker;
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
      if (selected.name === name) selected = speaker;
      changed(record());
    },
  };
}
