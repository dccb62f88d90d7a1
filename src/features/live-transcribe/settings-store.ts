import { createKeptStore } from "#/src/foundation/storage/kept-store";
import { mergeStored } from "#/src/foundation/storage/store-storage";

export const FONT_SIZES: readonly number[] = [15, 16, 17, 18, 20, 22, 24, 34, 39, 48, 56];
/** The slider moves over the places in `FONT_SIZES`. */
export const SLIDER_MIN = 0;
export const SLIDER_MAX = FONT_SIZES.length - 1;
export const SLIDER_STEP = 1;
const DEFAULT_FONT_SIZE = 34;
export const DEFAULT_FONT_SIZE_INDEX = FONT_SIZES.indexOf(DEFAULT_FONT_SIZE);

export const OVERLAY_POSITIONS = ["left", "center", "right"] as const;
export const OVERLAY_VARIANTS = ["icon", "full", "hidden"] as const;
export type OverlayPosition = (typeof OVERLAY_POSITIONS)[number];
export type OverlayVariant = (typeof OVERLAY_VARIANTS)[number];
export const DEFAULT_OVERLAY_POSITION: OverlayPosition = "right";
export const DEFAULT_OVERLAY_VARIANT: OverlayVariant = "full";
export const LT_OVERLAY_PANEL_ID = "live-transcribe-overlay";

interface LiveTranscribeSettings {
  fontSize: number;
  fontWeight: string;
  isShakeToClearEnabled: boolean;
  /** Opening live transcribe starts it: on from the first time that the user has started it. */
  autoStartTranscription: boolean;
  buttonDisplay: OverlayVariant;
  buttonPosition: OverlayPosition;
}

type StoredSettings = LiveTranscribeSettings & { activateWithoutContactsPermission?: boolean };

/** Earlier versions stored a field more, and sizes that are no longer offered. */
function mergeSettings(stored: unknown, initial: StoredSettings): LiveTranscribeSettings {
  const { activateWithoutContactsPermission: _, ...settings } = mergeStored(stored, initial);
  return FONT_SIZES.includes(settings.fontSize) ? settings : { ...settings, fontSize: DEFAULT_FONT_SIZE };
}

export const useLiveTranscribeSettingsStore = createKeptStore<LiveTranscribeSettings>(
  "live-transcribe-settings",
  () => ({
    fontSize: DEFAULT_FONT_SIZE,
    fontWeight: "400",
    isShakeToClearEnabled: true,
    autoStartTranscription: false,
    buttonDisplay: DEFAULT_OVERLAY_VARIANT,
    buttonPosition: DEFAULT_OVERLAY_POSITION,
  }),
  { merge: mergeSettings },
);

const set = useLiveTranscribeSettingsStore.setState;

export const liveTranscribeSettingsActions = {
  setFontSize: (fontSize: number) => set({ fontSize }),
  setFontWeight: (fontWeight: string) => set({ fontWeight }),
  setShakeToClearEnabled: (isShakeToClearEnabled: boolean) => set({ isShakeToClearEnabled }),
  setAutoStartTranscription: (autoStartTranscription: boolean) => set({ autoStartTranscription }),
  setButtonDisplay: (buttonDisplay: OverlayVariant) => set({ buttonDisplay }),
  setButtonPosition: (buttonPosition: OverlayPosition) => set({ buttonPosition }),
};
