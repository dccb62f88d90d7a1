import { useKeyboardHeight } from "#/src/platform/keyboard";
import { getStatusBarHeight, useInsets, useWindowSize } from "#/src/platform/window";

const TAB_ROOTS = ["/recents", "/contacts", "/dialer", "/voicemail", "/settings"];
/** Without the phone's bottom inset. */
export const TAB_BAR_HEIGHT = 80;
const STATUS_BAR_HEIGHT = 24;

export const isNativeTabsPath = (path: string): boolean =>
  TAB_ROOTS.some((root) => path === root || path.startsWith(`${root}/`));

export function getNativeTabsBottomInset({
  fallbackBottomInset = 0,
  includeAndroidTabBar = false,
  liveBottomInset,
}: {
  fallbackBottomInset?: number;
  includeAndroidTabBar?: boolean;
  liveBottomInset: number;
}): number {
  return Math.max(liveBottomInset, fallbackBottomInset) + (includeAndroidTabBar ? TAB_BAR_HEIGHT : 0);
}

export function getNativeTabsTopInset({
  fallbackTopInset = 0,
  includeAndroidStatusBarFallback = false,
  liveTopInset,
}: {
  fallbackTopInset?: number;
  includeAndroidStatusBarFallback?: boolean;
  liveTopInset: number;
}): number {
  if (!includeAndroidStatusBarFallback) return 0;
  return Math.max(liveTopInset, fallbackTopInset || getStatusBarHeight() || STATUS_BAR_HEIGHT);
}

/** How much of the window's bottom the keyboard covers, or else the phone's own bar. */
export const useCoveredBottom = (): number => Math.max(useKeyboardHeight(), useInsets().bottom);

/** How much of a tab's screen lies under the keyboard, which covers the tab bar first. */
export function useKeyboardOverTab(): number {
  const tabBar = getNativeTabsBottomInset({
    includeAndroidTabBar: true,
    liveBottomInset: useInsets().bottom,
  });
  return Math.max(0, useKeyboardHeight() - tabBar);
}

/** Whether the window, less the open keyboard, is lower than `neededHeight`. */
export const useIsCramped = (neededHeight: number): boolean =>
  useWindowSize().height - useKeyboardHeight() < neededHeight;
