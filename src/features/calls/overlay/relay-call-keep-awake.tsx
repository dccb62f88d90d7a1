import { useEffect } from "react";
import { keepAwake } from "#/src/platform/keep-awake";
import { type AudioDevice, AudioDeviceType, CallState } from "#/src/platform/rtc/contract";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";

const LIVE_STATES: readonly (CallState | undefined)[] = [
  CallState.Initiating,
  CallState.Ringing,
  CallState.Connecting,
  CallState.Connected,
];

/** Unless the phone is held to the ear, the user is reading captions. */
export const shouldKeepRelayCallAwake = ({
  callState,
  isEnding,
  selectedAudioDevice,
}: {
  callState?: CallState;
  isEnding?: boolean;
  selectedAudioDevice?: Partial<AudioDevice>;
}): boolean =>
  LIVE_STATES.includes(callState) &&
  !isEnding &&
  Boolean(selectedAudioDevice?.type) &&
  selectedAudioDevice?.type !== AudioDeviceType.Earpiece;

export function RelayCallKeepAwake() {
  const isNeeded = useCallStore((state) => {
    const { state: callState, isEnding } = selectActiveCall(state) ?? {};
    return shouldKeepRelayCallAwake({ callState, isEnding, selectedAudioDevice: state.selectedAudioDevice });
  });
  useEffect(() => (isNeeded ? keepAwake("relay-call-audio-route") : undefined), [isNeeded]);
  return null;
}
