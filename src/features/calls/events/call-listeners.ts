import { CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { handleLostCalls } from "../engine/end-call";
import { updateParticipants } from "../engine/participant-updates";
import { getEntry } from "../engine/selectors";
import { callActions } from "../engine/store";
import { type CallListeners, routeCallEvents } from "./call-callbacks";
import {
  handleAudioDevicesEvent,
  handleCallDurationEvent,
  handleCaptionsStateEvent,
  handleMicrophoneMuteEvent,
  handleMicrophonePermissionMissingEvent,
} from "./call-media";
import { handleCallStateEvent } from "./call-state";
import {
  handleCallReconnectedEvent,
  handleCallReconnectFailedEvent,
  handleCallReconnectingEvent,
} from "./connection-events";
import { handleHoldEvent } from "./held-calls";
import { handleIncomingCallAnsweredEvent, handleIncomingCallRejectedEvent } from "./incoming-calls";
import { handleLanguageDetectedEvent, handleLanguageDetectionClearedEvent } from "./language-events";
import { handlePipStateChangedEvent } from "./pip-captions";
import { handleCallSetupFailedEvent } from "./setup-failure";
import { handleTranscriptionReceivedEvent } from "./transcription";

const LISTENERS: CallListeners = {
  onCallStateChanged: handleCallStateEvent,
  onCallHoldChanged: handleHoldEvent,
  onIncomingCallAnswered: handleIncomingCallAnsweredEvent,
  onIncomingCallRejected: handleIncomingCallRejectedEvent,
  onCallDurationChanged: handleCallDurationEvent,
  onMicrophoneMuteChanged: handleMicrophoneMuteEvent,
  onMicrophonePermissionMissing: handleMicrophonePermissionMissingEvent,
  onAudioDevicesChanged: handleAudioDevicesEvent,
  onCaptionsStateChanged: handleCaptionsStateEvent,
  onCallReconnecting: handleCallReconnectingEvent,
  onCallReconnected: handleCallReconnectedEvent,
  onCallReconnectFailed: handleCallReconnectFailedEvent,
  onCallSetupFailed: handleCallSetupFailedEvent,
  onParticipantsChange(callId, participants) {
    if (getEntry(callId)) void updateParticipants(callId, participants);
  },
  onTranscriptionReceived: handleTranscriptionReceivedEvent,
  onMessageStatusChanged: callActions.updateMessageStatus,
  onLanguageDetected: handleLanguageDetectedEvent,
  onLanguageDetectionCleared: handleLanguageDetectionClearedEvent,
  onPipStateChanged: handlePipStateChangedEvent,
};

export function installCallListeners(): void {
  routeCallEvents(LISTENERS);
  handleLostCalls((callId) => handleCallStateEvent(callId, CallState.Ended, CallEndReason.User));
}
