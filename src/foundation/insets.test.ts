import { expect, it } from "vitest";
import { getNativeTabsBottomInset, getNativeTabsTopInset, isNativeTabsPath } from "./insets";

it.each([
  ["/settings", true],
  ["/settings/privacy", true],
  ["/settingsandmore", false],
  ["/call-forwarding", false],
])("%s under the tabs: %s", (path, expected) => {
  expect(isNativeTabsPath(path)).toBe(expected);
});

it("adds the tab bar and the status bar only where asked", () => {
  expect(getNativeTabsBottomInset({ liveBottomInset: 24, includeAndroidTabBar: true })).toBe(104);
  expect(getNativeTabsBottomInset({ liveBottomInset: 0, fallbackBottomInset: 24 })).toBe(24);
  expect(getNativeTabsTopInset({ liveTopInset: 0, includeAndroidStatusBarFallback: true })).toBe(24);
  expect(getNativeTabsTopInset({ liveTopInset: 30 })).toBe(0);
});
