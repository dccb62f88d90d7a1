import { type AudioDevice, CallDirection, CallState } from "#/src/platform/rtc/contract";
import { getAudioDeviceRouteIcon, sortAudioDevices } from "../../engine/audio-routes";
import { getLastingCallName } from "../../engine/call-ids";
import { getCallParticipantTitle } from "../../engine/participant-names";
import type { CallParticipant } from "../../engine/types";
import type { RelayCallAudioDevice, RelayCallParticipant } from "../contract";
import type { CallWithoutWords } from "./call-without-words";
import { buildNativeRelayCallOverlayItems } from "./relay-call-overlay-items";
import { getRelayCallStrings } from "./relay-call-strings";

interface RelayCallDataInput {
  activeCallId?: string | null;
  audioDevices: readonly AudioDevice[];
  entry: CallWithoutWords;
  heldCalls?: Readonly<Record<string, CallWithoutWords>>;
  localUserId?: string;
  nativeCallId?: string | null;
  selectedAudioDevice?: AudioDevice;
  sendMessageOnReturn?: boolean;
  transcriptFontSize: number;
}

const toDeviceRecord = (device: AudioDevice): RelayCallAudioDevice => ({
  id: device.id,
  name: device.name,
  routeIcon: getAudioDeviceRouteIcon(device),
  type: device.type,
  uid: device.uid,
});

const toParticipantRecord = ({
  contact: _contact,
  serviceProvider: _serviceProvider,
  ...party
}: CallParticipant): RelayCallParticipant => party;

/** An incoming call is shown as connected as soon as the user has answered, while its line still connects. */
const getShownState = ({ direction, state }: CallWithoutWords): CallState =>
  direction === CallDirection.Incoming && (state === CallState.Ringing || state === CallState.Connecting)
    ? CallState.Connected
    : state;

/** Makes the view's properties, all but the captions, from the call's record in the app. */
export function buildNativeRelayCallDataProps({
  activeCallId,
  audioDevices: devices,
  entry,
  heldCalls,
  localUserId,
  nativeCallId,
  selectedAudioDevice: selected,
  sendMessageOnReturn = false,
  transcriptFontSize,
}: RelayCallDataInput) {
  const audioDevices = sortAudioDevices(devices).map(toDeviceRecord);
  return {
    audioDevices,
    callName: getLastingCallName(activeCallId ?? "", entry),
    callState: getShownState(entry),
    captionsEnabled: entry.ccEnabled,
    elapsedSeconds: entry.elapsed,
    footerAccessories: entry.footerAccessories,
    isReconnecting: entry.isReconnecting,
    localUserId,
    micDisabled: entry.micDisabled,
    muted: entry.micDisabled || entry.mute,
    nativeCallId: nativeCallId ?? undefined,
    overlayItems: buildNativeRelayCallOverlayItems({ activeCallId, entry, heldCalls }),
    participants: Object.fromEntries(
      [...entry.participants].map(([number, party]) => [number, toParticipantRecord(party)]),
    ),
    sendActionsEnabled: entry.state === CallState.Connected,
    selectedAudioDevice: selected && (audioDevices.find(({ id }) => id === selected.id) ?? audioDevices[0]),
    sendMessageOnReturn,
    strings: getRelayCallStrings(),
    title: getCallParticipantTitle(entry),
    transcriptFontSize,
    uncertainCaptionsSince: entry.uncertainCaptionsSince,
  };
}
