// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { normalizeScreenName } from "./screen-name";
import { useScreenTracking } from "./screen-tracker";

const world = vi.hoisted(() => ({ segments: [] as string[], screen: vi.fn() }));

vi.mock("expo-router", () => ({ useSegments: () => world.segments }));
vi.mock("#/src/analytics/provider", () => ({ useAnalytics: () => world }));

it.each([
  ["/", "root"],
  ["/settings/call-preferences", "settings.call-preferences"],
  ["/(app)/(tabs)/dialer", "dialer"],
  ["/contacts/(details)/contact/[phoneNumber]", "contacts.contact.:phonenumber"],
  ["/Settings//Profile/", "settings.profile"],
  ["/voicemail/AB12", "voicemail.ab12"],
  ["/a()/b", "a().b"],
])("names the screen of %s", (path, name) => expect(normalizeScreenName(path)).toBe(name));

it("tells of each new screen once, with the one before, and of none that is only passed through", () => {
  vi.useFakeTimers();
  const { rerender } = renderHook(useScreenTracking);
  const goTo = (path: string) => {
    world.segments = path.split("/");
    rerender();
  };
  for (const path of ["(app)/(tabs)/recents", "", "(app)/(tabs)/recents", "(app)/(tabs)/recents/[id]"]) {
    goTo("(onboarding)/country-picker");
    goTo(path);
    vi.runAllTimers();
  }
  vi.useRealTimers();
  expect(world.screen.mock.calls).toEqual([
    ["recents", { previous_screen: null }],
    ["recents.:id", { previous_screen: "recents" }],
  ]);
});
