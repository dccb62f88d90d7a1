import "./controls";

export { useUnsignedRequiredConsentForService } from "#/src/api/queries/compliance";
export { FAILURE_END_REASONS } from "./engine/constants";
export { EmergencyOrigin } from "./engine/emergency-number";
export { ERROR_TO_UI_HANDLER_MAP } from "./engine/error-reactions";
export {
  getParticipantTitleColor,
  isConferenceCall,
} from "./engine/participant-names";
export { resolveParticipantName } from "./engine/participants";
export { removeCallFromStore } from "./engine/remove-call";
export {
  selectActiveCall,
  selectIsCallActive,
  useActiveCallEntry,
} from "./engine/selectors";
export { getTranscriptionSenderId } from "./engine/sender-id";
export { startCall } from "./engine/start-call";
export { callActions, useCallStore } from "./engine/store";
export * from "./engine/types";
export { getEndedText, getKeptText } from "./engine/unheard";
export { CallLifecycleManager } from "./events/call-lifecycle-manager";
export { findCallLanguageLabel, findLanguages, toCallLanguageValue } from "./languages";
export { useIsCallOnScreen } from "./overlay/call-overlay-state";
export {
  callDisplaySettingsActions,
  INITIAL_STATE as QUICK_REPLY_DEFAULTS,
  PIP_CAPTIONS_FEATURE_ENABLED,
  type QuickReplyType,
  quickRepliesActions,
  useCallDisplaySettingsStore,
  useQuickRepliesStore,
} from "./preferences";
