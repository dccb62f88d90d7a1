import "./controls";

export { useUnsignedRequiredConsentForService } from "#/src/api/queries/compliance";
export { getNativeCallIdForActiveCall, isPendingOutgoingCallId } from "./engine/call-ids";
export { FAILURE_END_REASONS } from "./engine/constants";
export { EmergencyOrigin, isEmergencyNumber } from "./engine/emergency-number";
export { endCall } from "./engine/end-call";
export { ERROR_TO_UI_HANDLER_MAP } from "./engine/error-reactions";
export {
  getCallParticipantTitle,
  getParticipantTitleColor,
  isConferenceCall,
} from "./engine/participant-names";
export { resolveParticipantName } from "./engine/participants";
export { removeCallFromStore } from "./engine/remove-call";
export {
  selectActiveCall,
  selectFirstHeldCallId,
  selectHeldCalls,
  selectIsCallActive,
  selectIsConnected,
  useActiveCallEntry,
} from "./engine/selectors";
export { getTranscriptionSenderId } from "./engine/sender-id";
export { type StartCallOptions, startCall } from "./engine/start-call";
export { callActions, useCallStore } from "./engine/store";
export * from "./engine/types";
export { CallLifecycleManager } from "./events/call-lifecycle-manager";
export { findCallLanguageLabel, findLanguages, toCallLanguageValue } from "./languages";
export { useIsCallOnScreen } from "./overlay/call-overlay-state";
export {
  callDisplaySettingsActions,
  INITIAL_STATE as QUICK_REPLY_DEFAULTS,
  PIP_CAPTIONS_FEATURE_ENABLED,
  type QuickReply,
  type QuickReplyType,
  quickRepliesActions,
  useCallDisplaySettingsStore,
  useQuickRepliesStore,
} from "./preferences";
