import { usePathname } from "expo-router";
import { Toaster } from "#/src/design-system/toast";
import { useScreenFooterHeight } from "#/src/design-system/toast/screen-footer";
import { useBannerHeight, useIsCallOnScreen } from "#/src/features/calls";
import { getNativeTabsBottomInset, isNativeTabsPath } from "#/src/foundation/insets";
import { getInitialInsets, useInsets, useWindowSize } from "#/src/platform/window";

const GAP_ABOVE_TABS = 20;
const HEADER_HEIGHT = 64;
/** Screens over the tabs end with buttons, so toasts stand at the top. On these two they stand this far up instead. */
const GAPS_OVER_TABS: Record<string, number> = { "/contacts-modal": 16, "/live-transcribe": 108 };
/** Screens with the address of a tab that end with buttons, too. */
const ENDING_WITH_BUTTONS = [
  "/settings/default-provider",
  "/settings/live-transcribe-activation",
  "/settings/transcripts/rename",
];

/** Places toasts so that they cover no button: a toast may ask the user to press it again. */
export function AppToaster() {
  const path = usePathname();
  const liveBottomInset = useInsets().bottom;
  // With large letters the footer may be as high as the window.
  const footerHeight = Math.min(useScreenFooterHeight(), useWindowSize().height / 2);
  const bannerHeight = useBannerHeight();
  const isInCall = useIsCallOnScreen();
  // A call has its buttons and its newest words at the bottom, the dialer its keys.
  if (isInCall || path === "/dialer")
    return <Toaster position="top-center" offset={bannerHeight + 4} passingOnly={isInCall} />;
  const gapOverTabs = GAPS_OVER_TABS[path];
  if (gapOverTabs) return <Toaster bottomInset={liveBottomInset + footerHeight} offset={gapOverTabs} />;
  if (!isNativeTabsPath(path) || ENDING_WITH_BUTTONS.includes(path))
    return <Toaster position="top-center" offset={HEADER_HEIGHT} />;
  const bottomInset = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
    liveBottomInset,
  });
  return <Toaster bottomInset={bottomInset + footerHeight} offset={GAP_ABOVE_TABS} />;
}
