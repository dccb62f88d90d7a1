import type { OrderedMap } from "#/packages/core/ordered-map";
import type { ServiceProvider } from "#/src/api/types";
import type { ContactDetail, ContactMatch } from "#/src/platform/contacts/contract";
import {
  type AudioDevice,
  type CallDirection,
  type CallEndReason,
  CallError,
  type CallResult,
  type CallState,
  type ParticipantState,
  type SipCallStatus,
} from "#/src/platform/rtc/contract";
import { MessageKind } from "#/src/services/transcripts/message-kind";

export const CallKind = { Relay: "relay", Demo: "demo" } as const;
export type CallKind = (typeof CallKind)[keyof typeof CallKind];

export { MessageKind };

export const SystemMessageType = {
  CallConnected: "call_connected",
  CallEnded: "call_ended",
  ParticipantJoined: "participant_joined",
  ParticipantLeft: "participant_left",
  LanguageChanged: "language_changed",
  LanguageChangeFailed: "language_change_failed",
  LanguageChangeFailedFinal: "language_change_failed_final",
} as const;
export type SystemMessageType = (typeof SystemMessageType)[keyof typeof SystemMessageType];

interface MessageBase {
  /** The message's identity: a later one with the same id replaces it. */
  segmentId: string;
  text: string;
  sender: string;
  createdAt: number;
}

export interface SegmentMessage extends MessageBase {
  kind: typeof MessageKind.Segment;
  isFinal: boolean;
  trackId: unknown;
  showSpeakerTitle?: boolean;
  /** Set on captions that came while another language was suspected; they can be dropped together. */
  uncertainSince?: number | null;
}

/** The user's own speech as transcribed. */
export interface NstMessage extends MessageBase {
  kind: typeof MessageKind.Nst;
  isFinal: boolean;
}

interface ChatMessage extends MessageBase {
  kind: typeof MessageKind.Chat;
  /** "sending" until the line has it, "processing" until it is read out; then what the line reports. */
  status: string;
  /** The id under which it was saved before the line gave it another one. */
  savedId?: string;
}

export interface DtmfMessage extends MessageBase {
  kind: typeof MessageKind.Dtmf;
}

export interface SystemMessage extends MessageBase {
  kind: typeof MessageKind.System;
  type: SystemMessageType;
  languageName?: string;
}

export type TranscriptMessage = SegmentMessage | NstMessage | ChatMessage | DtmfMessage | SystemMessage;
export type TranscriptMessages = OrderedMap<TranscriptMessage>;

export const ParticipantTitleColor = {
  Blue: "blue",
  Green: "green",
  Orange: "orange",
  Purple: "purple",
  Pink: "pink",
} as const;
export type ParticipantTitleColor = (typeof ParticipantTitleColor)[keyof typeof ParticipantTitleColor];

export interface CallParticipant {
  identity: string;
  phoneNumber: string;
  state: ParticipantState;
  sipCallStatus: SipCallStatus;
  contact: ContactDetail | ContactMatch | null;
  serviceProvider: ServiceProvider | null;
  displayName: string;
  formattedNumber: string;
  titleColor: ParticipantTitleColor;
  /** The user is adding this party and the line hasn't confirmed it yet. */
  pending?: boolean;
}

export interface CallLanguageTarget {
  id: string;
  name: string;
}

export const CallFooterAccessoryId = {
  LanguageChangeFailed: "language-change-failed",
  LanguageChangeFailedFinal: "language-change-failed-final",
  LanguageChangePrompt: "language-change-prompt",
  LanguageChangeRevert: "language-change-revert",
} as const;
export type CallFooterAccessoryId = (typeof CallFooterAccessoryId)[keyof typeof CallFooterAccessoryId];

export const CallFooterAccessoryAction = {
  LanguageChangeRetry: "language-change-retry",
  LanguageChangeApply: "language-change-apply",
  LanguageChangeRevert: "language-change-revert",
} as const;
export type CallFooterAccessoryAction =
  (typeof CallFooterAccessoryAction)[keyof typeof CallFooterAccessoryAction];

export interface CallFooterAccessory {
  id: CallFooterAccessoryId;
  text: string;
  icon: "translate";
  action?: CallFooterAccessoryAction;
  actionLabel?: string;
  dismissAfterMs?: number;
  textWeight?: "normal" | "bold";
  tone?: "accent" | "default";
}

/** One live call. An entry and the maps in it are replaced, never changed. */
export interface CallEntry {
  state: CallState;
  direction: CallDirection | null;
  displayName?: string;
  otherSideNumber: string;
  callKind: CallKind;
  originScreen: string | null;
  attemptId: number;
  callResult: CallResult;
  mute: boolean;
  micDisabled: boolean;
  ccEnabled: boolean;
  isOnHold: boolean;
  isReconnecting: boolean;
  isEnding?: boolean;
  hasShownCallScreen: boolean;
  messages: TranscriptMessages;
  partialMessagesCount: number;
  lastDtmfMessageId: string | null;
  lastSegmentId: string | null;
  /** What the user is typing to this call's other side, and to nobody else's. */
  draft: string;
  introHumanAnsweredAt?: number;
  introPromptDismissed: boolean;
  introAutoSendAttempted: boolean;
  participants: OrderedMap<CallParticipant>;
  /** Which of the line's lists the participants come from: an older one doesn't count any more. */
  participantsRevision?: number;
  languageOverride: string | null;
  pendingLanguageRetry: CallLanguageTarget | null;
  detectedLanguage: CallLanguageTarget | null;
  revertLanguage: CallLanguageTarget | null;
  uncertainCaptionsSince: number | null;
  languageFailureTimestamps: number[];
  footerAccessories: CallFooterAccessory[];
  startTime?: number;
  elapsed: number;
  /** Whose call it is: its transcript is saved under this user, whoever is signed in by then. */
  userId: string | null;
}

/** The app's own reasons to refuse a call, then every failure of the line itself under its own name. */
export const ValidationErrorCode = {
  NAME_NOT_VALID: "NAME_NOT_VALID",
  EMERGENCY_NUMBER: "EMERGENCY_NUMBER",
  USER_NOT_FOUND: "USER_NOT_FOUND",
  CONSENT_NOT_SIGNED: "CONSENT_NOT_SIGNED",
  FAILED_TO_START_CALL: "FAILED_TO_START_CALL_FROM_NATIVE",
  ANONYMOUS_NUMBER: "ANONYMOUS_NUMBER",
  AUTH_TOKEN_MISSING: "AUTH_TOKEN_MISSING",
  ...CallError,
} as const;
export type ValidationErrorCode = (typeof ValidationErrorCode)[keyof typeof ValidationErrorCode];

export type CallErrorReason =
  { type: "code"; code: ValidationErrorCode } | { type: "endReason"; endReason: CallEndReason };

export interface PendingOutgoingCallContext {
  callKind: CallKind;
  otherSideNumber: string;
  attemptId: number;
  originScreen: string | null;
  /** What the user has typed for the other side by now. */
  draft?: string;
}

export interface CallErrorScreenState extends PendingOutgoingCallContext {
  reason: CallErrorReason;
  genericTechnicalFailureAttempts?: number;
}

export interface CallErrorRetryContext {
  callKind: CallKind;
  otherSideNumber: string;
  genericTechnicalFailureAttempts: number;
  /** Added when the retried attempt starts. */
  attemptId?: number;
}

export const CallPreflightBlockerType = {
  MicrophonePermission: "microphone-permission",
  EmergencyLocation: "emergency-location",
} as const;
export type CallPreflightBlockerType =
  (typeof CallPreflightBlockerType)[keyof typeof CallPreflightBlockerType];

export const CallPreflightBlockerContext = { Outgoing: "outgoing", Incoming: "incoming" } as const;
export type CallPreflightBlockerContext =
  (typeof CallPreflightBlockerContext)[keyof typeof CallPreflightBlockerContext];

export interface CallPreflightBlockerState {
  type: CallPreflightBlockerType;
  context: CallPreflightBlockerContext;
  /** The emergency number that is to be added to the running call. */
  dialedNumber?: string;
}

export interface CallStoreState {
  activeCallId: string | null;
  calls: OrderedMap<CallEntry>;
  pendingIncomingCallId: string | null;
  audioDevices: AudioDevice[];
  selectedAudioDevice?: AudioDevice;
  callAttemptId: number;
  callErrorScreenState: CallErrorScreenState | null;
  callErrorRetryContext: CallErrorRetryContext | null;
  pendingOutgoingCallContext: PendingOutgoingCallContext | null;
  callPreflightBlockerState: CallPreflightBlockerState | null;
}
