import type { StyleProp, ViewStyle } from "react-native";
import type { PlacedValues } from "#/packages/core/ordered-map";
import type { AudioDevice, CallState } from "#/src/platform/rtc/contract";
import type { AudioRouteIcon } from "../engine/audio-routes";
import type { CallFooterAccessory, CallParticipant } from "../engine/types";

export const NativeRelayCallOverlayItemKind = { Chip: "chip", HeldCallBanner: "held-call-banner" } as const;
export type NativeRelayCallOverlayItemKind =
  (typeof NativeRelayCallOverlayItemKind)[keyof typeof NativeRelayCallOverlayItemKind];

export const NativeRelayCallOverlayIcon = {
  Microphone: "microphone",
  Phone: "phone",
  Reconnecting: "reconnecting",
} as const;
export type NativeRelayCallOverlayIcon =
  (typeof NativeRelayCallOverlayIcon)[keyof typeof NativeRelayCallOverlayIcon];

export const NativeRelayCallOverlayAction = {
  OpenMicrophoneSettings: "open-microphone-settings",
  EndHeldCall: "end-held-call",
  SwapHeldCall: "swap-held-call",
} as const;
export type NativeRelayCallOverlayAction =
  (typeof NativeRelayCallOverlayAction)[keyof typeof NativeRelayCallOverlayAction];

export interface RelayCallOverlayItem {
  id: string;
  kind: NativeRelayCallOverlayItemKind;
  icon?: NativeRelayCallOverlayIcon;
  text: string;
  emphasizedText?: string;
  actionLabel?: string;
  action?: NativeRelayCallOverlayAction;
  secondaryActionLabel?: string;
  secondaryAction?: NativeRelayCallOverlayAction;
}

export type RelayCallAudioDevice = AudioDevice & { routeIcon: AudioRouteIcon };

export type RelayCallParticipant = Omit<CallParticipant, "contact" | "serviceProvider">;

export type RelayCallMessage = {
  segmentId: string;
  text: string;
  sender: string;
  createdAt: number;
} & (
  | {
      kind: "segment";
      isFinal: boolean;
      trackId: unknown;
      showSpeakerTitle?: boolean;
      uncertainSince?: number | null;
    }
  | { kind: "nst"; isFinal: boolean }
  | { kind: "chat"; status: string }
  | { kind: "dtmf" }
  | { kind: "system"; type: string; languageName?: string }
);

/**
 * The transcript's lines in order: the call's own map of messages, or an `OrderedMap.selection` of it. No array, as
 * a long call would be copied with each new word.
 */
export type RelayCallMessages = PlacedValues<RelayCallMessage>;

export type RelayCallStrings = Record<
  | "askToRepeat"
  | "audioLabel"
  | "audioRouteBluetooth"
  | "audioRouteCar"
  | "audioRouteHearingAid"
  | "audioRouteHeadphones"
  | "audioRouteHint"
  | "audioRouteLabel"
  | "audioRoutePhone"
  | "audioRouteSpeaker"
  | "callDetailsTemplate"
  | "callOptionsLabel"
  | "captionsDisabled"
  | "clearMessage"
  | "composerIntroPlaceholder"
  | "composerPlaceholder"
  | "connecting"
  | "dtmfInfo"
  | "durationTemplate"
  | "enableCaptions"
  | "endCallLabel"
  | "fallbackAudioLabel"
  | "fallbackTitle"
  | "inputActionTemplate"
  | "keypadLabel"
  | "keyboardLabel"
  | "languageChangedTemplate"
  | "messageCompleted"
  | "messageInputHint"
  | "messageInputLabel"
  | "messageProcessing"
  | "messageReceived"
  | "muteLabel"
  | "reconnecting"
  | "ringing"
  | "selectedAudioDeviceTemplate"
  | "sendMessageHint"
  | "sendMessageLabel"
  | "startingCall"
  | "toneSent"
  | "unmuteLabel"
  | "useIntro",
  string
>;

export interface MavuRelayCallViewProps {
  audioDevices: RelayCallAudioDevice[];
  callState: CallState;
  captionsEnabled: boolean;
  elapsedSeconds: number;
  footerAccessories: CallFooterAccessory[];
  introPromptVisible: boolean;
  isReconnecting: boolean;
  localUserId?: string;
  messages: RelayCallMessages;
  micDisabled: boolean;
  muted: boolean;
  nativeCallId?: string;
  overlayItems: RelayCallOverlayItem[];
  participants: Record<string, RelayCallParticipant>;
  sendActionsEnabled: boolean;
  selectedAudioDevice?: RelayCallAudioDevice;
  repeatEnabled: boolean;
  repeatMessage: string;
  sendMessageOnReturn: boolean;
  strings: RelayCallStrings;
  title: string;
  transcriptFontSize: number;
  uncertainCaptionsSince: number | null;
  waitFirstMessage: string;
  waitIndicatorEnabled: boolean;
  waitIndicatorText: string;
  waitLoopMessages: string[];

  introMessage?: string;
  /** Stays the same from the call's first moment to its last, which `nativeCallId` doesn't. */
  callName: string;
  /** What the user is typing to this call's other side. */
  draft: string;
  /** True if the user has switched to this call: the keyboard stays open. False if the call before it has ended. */
  keepsTyping: boolean;
  // Counters: each rise is one request.
  keyboardOpenRequestId: number;
  keyboardRestoreRequestId: number;
  suppressKeyboardAvoidance: boolean;
  statusBarHeightDp: number;
  className?: string;
  style?: StyleProp<ViewStyle>;

  onComposerTextChange(event: { text: string }): void;
  onSendChatMessage(event: { text: string }): void;
  onSendDtmfDigit(event: { digit: string }): void;
  onEndCallPress(): void;
  onMuteToggle(): void;
  onCaptionsToggle(): void;
  onAudioRoutePress(): void;
  onSelectAudioDevice(event: { deviceId: string }): void;
  onCallOptionsPress(): void;
  onUseIntroMessage(): void;
  onWaitMessageDue(event: { text: string }): void;
  onFooterAccessoryPress(event: { action: string }): void;
  /** Without `itemId`, the first item with that action is meant. */
  onOverlayActionPress(event: { action: NativeRelayCallOverlayAction; itemId?: string }): void;
}
