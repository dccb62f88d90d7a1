import "./controls";

export { EmergencyOrigin } from "./engine/emergency-number";
export { ERROR_TO_UI_HANDLER_MAP } from "./engine/error-reactions";
export { getParticipantTitleColor } from "./engine/participant-names";
export { resolveParticipantName } from "./engine/participants";
export { selectActiveCall, selectIsCallActive } from "./engine/selectors";
export { getTranscriptionSenderId } from "./engine/sender-id";
export { announceEmergencyCall, startCall } from "./engine/start-call";
export { useCallStore } from "./engine/store";
export * from "./engine/types";
export { CallLifecycleManager } from "./events/call-lifecycle-manager";
export { useBannerHeight, useSecondCaller } from "./incoming/banner-room";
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
