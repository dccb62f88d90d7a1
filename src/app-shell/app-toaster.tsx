import { usePathname } from "expo-router";
import { Toaster } from "#/src/design-system/toast";
import { useScreenFooterHeight } from "#/src/design-system/toast/screen-footer";
import { useIsCallOnScreen } from "#/src/features/calls";
import { getNativeTabsBottomInset, isNativeTabsPath } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const GAP_ABOVE_TABS = 20;
/** These end with the button that a notice may ask to press again: the account's deletion also with its dots, live transcribe with a bar of them. */
const GAPS_ABOVE_BUTTON = [
  { screens: /^\/delete-account/, gap: 108 },
  { screens: /^\/call-forwarding/, gap: 88 },
  { screens: /^\/live-transcribe$/, gap: 108 },
];

export function AppToaster() {
  const path = usePathname();
  const liveBottomInset = useInsets().bottom;
  const footerHeight = useScreenFooterHeight();
  // A call has its buttons and its newest words at the bottom, and its name at the top.
  if (useIsCallOnScreen()) return <Toaster position="top-center" offset={4} passingOnly />;
  const aboveButton = GAPS_ABOVE_BUTTON.find(({ screens }) => screens.test(path));
  if (aboveButton) return <Toaster bottomInset={liveBottomInset} offset={aboveButton.gap} />;
  if (!isNativeTabsPath(path)) return <Toaster bottomInset={liveBottomInset} />;
  const bottomInset = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
    liveBottomInset,
  });
  return <Toaster bottomInset={bottomInset} offset={GAP_ABOVE_TABS + footerHeight} />;
}
