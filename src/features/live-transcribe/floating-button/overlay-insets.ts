import type { RecentCallGroup } from "#/src/api/types";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";

/** The first screens of the tabs but the dialer's, whose keys need the room. */
const LIVE_TRANSCRIBE_TAB_ROOT_PATHS: ReadonlySet<string> = new Set([
  "/recents",
  "/contacts",
  "/voicemail",
  "/settings",
]);

/** Between the tab bar and the button. */
export const LIVE_TRANSCRIBE_ANDROID_BUTTON_BOTTOM_OFFSET = 24;
/** Between the button and the end of a screen's content. */
const LIVE_TRANSCRIBE_BUTTON_CLEARANCE_GAP = 12;
/** Until the button has been measured. */
const LIVE_TRANSCRIBE_BUTTON_FALLBACK_HEIGHT = 64;

export const isLiveTranscribeOverlayRoute = (path: string): boolean =>
  LIVE_TRANSCRIBE_TAB_ROOT_PATHS.has(path);

export const getLiveTranscribeOverlayBottomOffset = (insets: {
  fallbackBottomInset?: number;
  liveBottomInset: number;
}): number =>
  getNativeTabsBottomInset({ ...insets, includeAndroidTabBar: true }) +
  LIVE_TRANSCRIBE_ANDROID_BUTTON_BOTTOM_OFFSET;

export const getLiveTranscribeOverlayBottomInset = ({
  shouldReserveInset,
  buttonHeight,
}: {
  shouldReserveInset: boolean;
  buttonHeight: number | null;
}): number =>
  shouldReserveInset
    ? (buttonHeight || LIVE_TRANSCRIBE_BUTTON_FALLBACK_HEIGHT) +
      LIVE_TRANSCRIBE_ANDROID_BUTTON_BOTTOM_OFFSET +
      LIVE_TRANSCRIBE_BUTTON_CLEARANCE_GAP
    : 0;

export const hasMadeFirstCallFromRecentCalls = (groups: readonly RecentCallGroup[] | undefined): boolean =>
  groups?.some(({ calls }) => calls.length > 0) ?? false;
