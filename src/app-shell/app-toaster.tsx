import { usePathname } from "expo-router";
import { Toaster } from "#/src/design-system/toast";
import { getNativeTabsBottomInset, isNativeTabsPath } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const GAP_ABOVE_TABS = 20;

export function AppToaster() {
  const path = usePathname();
  const liveBottomInset = useInsets().bottom;
  if (!isNativeTabsPath(path)) return <Toaster bottomInset={liveBottomInset} />;
  const bottomInset = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
    liveBottomInset,
  });
  return <Toaster bottomInset={bottomInset} offset={GAP_ABOVE_TABS} />;
}
