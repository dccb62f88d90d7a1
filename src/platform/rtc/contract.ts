/** The phone's own calling module: it owns the calls, the app follows its events. */

export const CallState = {
  Initiating: "initiating",
  Ringing: "ringing",
  Connecting: "connecting",
  Connected: "connected",
  Ended: "ended",
} as const;
export type CallState = (typeof CallState)[keyof typeof CallState];

export const CallDirection = { Incoming: "incoming", Outgoing: "outgoing" } as const;
export type CallDirection = (typeof CallDirection)[keyof typeof CallDirection];

export const CallEndReason = {
  None: "none",
  User: "user",
  Network: "network",
  System: "system",
  Error: "error",
  Timeout: "timeout",
} as const;
export type CallEndReason = (typeof CallEndReason)[keyof typeof CallEndReason];

export const CallError = {
  None: "none",
  AgentUnavailable: "agent-unavailable",
  AuthenticationFailed: "authentication-failed",
  CallKitError: "call-kit-error",
  CallNotConnected: "call-not-connected",
  InvalidPhoneNumber: "invalid-phone-number",
  MicrophonePermissionDenied: "microphone-permission-denied",
  NetworkError: "network-error",
  NoQuendoNumber: "no-quendo-number",
  PhoneNumberRejected: "phone-number-rejected",
  PrepareRoomError: "prepare-room-error",
  RateLimited: "rate-limited",
  RpcReturnedError: "rpc-returned-error",
  ServiceUnavailable: "service-unavailable",
} as const;
export type CallError = (typeof CallError)[keyof typeof CallError];

export const CallType = { Relay: "relay" } as const;
export type CallType = (typeof CallType)[keyof typeof CallType];

export const CallOrigin = { InApp: "in-app" } as const;
export type CallOrigin = (typeof CallOrigin)[keyof typeof CallOrigin];

/** Whether captions of the other side are written. */
export const CCState = { ON: "on", OFF: "off" } as const;
export type CCState = (typeof CCState)[keyof typeof CCState];

export const ParticipantState = { Active: "active", Joining: "joining" } as const;
export type ParticipantState = (typeof ParticipantState)[keyof typeof ParticipantState];

export const SipCallStatus = {
  Dialing: "dialing",
  Ringing: "ringing",
  Active: "active",
  Hangup: "hangup",
} as const;
export type SipCallStatus = (typeof SipCallStatus)[keyof typeof SipCallStatus];

export const AudioDeviceType = {
  Earpiece: "earpiece",
  Speaker: "speaker",
  Wired: "wired",
  Bluetooth: "bluetooth",
  BluetoothA2DP: "bluetooth-a2dp",
  BluetoothLE: "bluetooth-le",
  AirPlay: "airplay",
  CarAudio: "car-audio",
  HDMI: "hdmi",
  USB: "usb",
} as const;
export type AudioDeviceType = (typeof AudioDeviceType)[keyof typeof AudioDeviceType];

export interface CallResult {
  callId: string;
  error: CallError;
  endReason: CallEndReason;
}

export interface NativeCall {
  /** Empty while the service has not yet given the call its id. */
  callId: string;
  state: CallState;
  direction: CallDirection | null;
  displayName?: string;
  from?: string;
  otherSideNumber?: string;
  endReason?: CallEndReason;
}

export interface AudioDevice {
  id: string;
  name: string;
  type: AudioDeviceType;
  uid: string;
}

export interface AudioDevicesRecord {
  devices: AudioDevice[];
  selectedDevice?: AudioDevice | null;
}

export interface NativeParticipant {
  identity: string;
  phoneNumber: string;
  state: ParticipantState;
  sipCallStatus: SipCallStatus;
}

export interface TranscriptSegment {
  segmentId: string;
  text: string;
  sender: string;
  isFinal: boolean;
  trackId: string;
  /** Epoch milliseconds. */
  startTime: number;
}

export interface SentMessage {
  messageId: string;
  sender: string;
}

export interface MessageStatusUpdate {
  callId: string;
  messageId: string;
  /** "completed" and "dtmf_sent" mean delivered, "failed" that the other side won't hear it. */
  status: string;
}

interface PipCaptionsStrings {
  connecting: string;
  connected: string;
  reconnecting: string;
  callEnded: string;
}

export type PipState = "active" | "inactive" | "failed-to-start";

export interface CallStats {
  /** Times in milliseconds. What isn't measured is left out. */
  localAudioStats?: { roundTripTime: number; jitter?: number; packetsSent?: number; packetsLost?: number };
  remoteAudioStats?: { audioLevel: number; packetsReceived: number };
}

/** What an added listener is removed with. */
type ListenerHandle = number;

export interface MavuRtc {
  startCall(
    token: string,
    e164: string,
    /** A call that doesn't ring `withinMs` fails; after a lost connection it gets longer, since it may ring already. */
    options: { type: CallType; origin: CallOrigin; withinMs?: number },
  ): Promise<CallResult>;
  /** The empty id ends the call in set-up. */
  endCall(callId: string): Promise<CallResult>;
  endAllCalls(): Promise<void>;
  holdCall(callId: string): Promise<void>;
  resumeCall(callId: string): Promise<void>;
  /** The captions after the given one, or all of them. */
  getTranscriptHistory(callId: string, lastSegmentId?: string): Promise<TranscriptSegment[]>;
  /** Settles once the line has the message, however often it breaks meanwhile; rejects if it never will. */
  sendChatMessage(callId: string, text: string): Promise<SentMessage>;
  sendDTMF(callId: string, digit: string): Promise<SentMessage>;
  /** `change` is the text just typed, or "backspace". */
  sendKeyboardTyping(callId: string, text: string, change: string): Promise<void>;
  setMicrophoneMuted(callId: string, muted: boolean): Promise<void>;
  setCaptionsState(callId: string, state: CCState): Promise<void>;
  selectAudioDevice(deviceId: string): Promise<void>;
  changeLanguage(callId: string, tag: string): Promise<void>;
  addParticipant(callId: string, e164: string): Promise<void>;
  lookupContact(number: string): Promise<{ name?: string } | null>;

  getCall(callId: string): NativeCall | null;
  getCalls(): NativeCall[];
  getAudioDevices(): AudioDevicesRecord;
  /** Forgets an ended call. */
  clearCall(callId: string): void;
  setCallsEnabled(enabled: boolean): void;
  isCallOnHold(callId: string): boolean;
  isMicrophoneMuted(callId: string): boolean;
  getCaptionsState(callId: string): CCState;
  getVoIPToken(): string | undefined;

  enablePipCaptions?(callId: string, title?: string): void;
  disablePipCaptions?(): void;
  setPipCaptionsStrings?(strings: PipCaptionsStrings): void;
  setPipCaptionsCallState?(state: CallState | "reconnecting"): void;

  addQualityWarningsChangedListener(listener: (callId: string, warnings: string[]) => void): ListenerHandle;
  removeQualityWarningsChangedListener(handle: ListenerHandle): void;
  addCallStatsChangedListener(listener: (callId: string, stats: CallStats) => void): ListenerHandle;
  removeCallStatsChangedListener(handle: ListenerHandle): void;

  // One callback each: a later registration replaces the former.
  onCallStateChanged(callback: (callId: string, state: CallState, endReason: CallEndReason) => void): void;
  onCallHoldChanged(callback: (callId: string, onHold: boolean) => void): void;
  onIncomingCallAnswered(callback: (callId: string) => void): void;
  onIncomingCallRejected(callback: (callId: string) => void): void;
  onCallDurationChanged(callback: (callId: string, seconds: number) => void): void;
  onMicrophoneMuteChanged(callback: (callId: string, muted: boolean) => void): void;
  onMicrophonePermissionMissing(callback: (callId: string) => void): void;
  onAudioDevicesChanged(callback: (record: AudioDevicesRecord) => void): void;
  onCaptionsStateChanged(callback: (callId: string, state: CCState) => void): void;
  onCallReconnecting(callback: (callId: string, error?: string) => void): void;
  onCallReconnected(callback: (callId: string) => void): void;
  onCallReconnectFailed(callback: (callId: string, error?: string) => void): void;
  onCallSetupFailed(callback: (error: CallError) => void): void;
  onParticipantsChange(callback: (callId: string, participants: NativeParticipant[]) => void): void;
  onTranscriptionReceived(
    callback: (
      callId: string,
      text: string,
      sender: string,
      segmentId: string,
      isFinal: boolean,
      trackId: string,
    ) => void,
  ): void;
  onMessageStatusChanged(callback: (update: MessageStatusUpdate) => void): void;
  onLanguageDetected(callback: (callId: string, tag: string) => void): void;
  onLanguageDetectionCleared(callback: (callId: string, tag: string) => void): void;
  onPipStateChanged(callback: (state: PipState, reason?: string) => void): void;
}
