export { useLiveTranscribeActivationController } from "./activation";
export { LiveTranscribeButtonContainer } from "./floating-button/live-transcribe-button-container";
export {
  LiveTranscribeOverlayInsetProvider,
  useLiveTranscribeOverlayBottomInset,
} from "./floating-button/overlay-inset-provider";
export { appendDebugTranscriptionSegment } from "./session/open-visit";
export {
  DEFAULT_OVERLAY_POSITION,
  DEFAULT_OVERLAY_VARIANT,
  LT_OVERLAY_PANEL_ID,
  liveTranscribeSettingsActions,
  OVERLAY_POSITIONS,
  OVERLAY_VARIANTS,
  useLiveTranscribeSettingsStore,
} from "./settings-store";
