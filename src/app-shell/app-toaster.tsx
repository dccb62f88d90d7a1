import { usePathname } from "expo-router";
import { Toaster } from "#/src/design-system/toast";
import { useIsCallOnScreen } from "#/src/features/calls";
import { getNativeTabsBottomInset, isNativeTabsPath } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const GAP_ABOVE_TABS = 20;
/** The steps of the account's deletion end with a button and their dots. */
const GAP_ABOVE_STEP_BUTTON = 108;

export function AppToaster() {
  const path = usePathname();
  const liveBottomInset = useInsets().bottom;
  // A call has its buttons and its newest words at the bottom, and its name at the top.
  if (useIsCallOnScreen()) return <Toaster position="top-center" offset={4} />;
  if (path.startsWith("/delete-account"))
    return <Toaster bottomInset={liveBottomInset} offset={GAP_ABOVE_STEP_BUTTON} />;
  if (!isNativeTabsPath(path)) return <Toaster bottomInset={liveBottomInset} />;
  const bottomInset = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
    liveBottomInset,
  });
  return <Toaster bottomInset={bottomInset} offset={GAP_ABOVE_TABS} />;
}
