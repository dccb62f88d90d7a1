import { i18n } from "@lingui/core";
import { beforeEach, vi } from "vitest";

i18n.loadAndActivate({ locale: "en", messages: {} });

// It brings development tools along that only the bundler can load.
vi.mock("expo-image", () => ({ Image: () => null }));

// It asks for the phone's own objects as it loads.
vi.mock("expo-video", () => ({ useVideoPlayer: () => ({ play: () => {} }), VideoView: () => null }));

// The router needs a phone or a page with the app's routes; a test that follows it from screen to screen plays its own.
vi.mock("expo-router", () => ({
  router: { navigate: vi.fn() },
  useFocusEffect: () => {},
  useIsFocused: () => true,
  usePathname: () => "/",
}));

// The phone is an American one, whatever language the shell speaks: Node from 21 on tells that to pages, too.
if (globalThis.navigator)
  Object.defineProperty(navigator, "language", { value: "en-US", configurable: true });

// Persisted stores write to the browser's storage where there is one; no test sees another's.
beforeEach(() => globalThis.localStorage?.clear());

// Limits are for what hangs: a busy machine takes its time.
const PATIENCE_MS = 20_000;
const { waitFor } = vi;
vi.waitFor = (check, options) =>
  waitFor(check, typeof options === "number" ? options : { timeout: PATIENCE_MS, ...options });

// What the styling and motion libraries ask of a page at start, and jsdom doesn't have.
if (typeof window !== "undefined") {
  // Node from 25 on has a storage of its own, which hides the page's and keeps nothing.
  const { jsdom } = globalThis as unknown as { jsdom: { window: Window } };
  Object.defineProperty(window, "localStorage", { value: jsdom.window.localStorage });
  window.CSSRuleList ??= class {} as unknown as typeof CSSRuleList;
  window.CSS ??= { escape: (text: string) => text, supports: () => false } as unknown as typeof CSS;
  window.matchMedia ??= (media) =>
    Object.assign(new EventTarget(), {
      media,
      matches: false,
      onchange: null,
      addListener() {},
      removeListener() {},
    }) as MediaQueryList;
  const { configure, getConfig } = await import("@testing-library/react");
  const { asyncWrapper } = getConfig();
  configure({
    asyncUtilTimeout: PATIENCE_MS,
    // A control that was just found may not react to presses yet: effects run a moment after the page has changed.
    asyncWrapper: async (find) => {
      const found = await asyncWrapper(find);
      await new Promise(setImmediate);
      return found;
    },
  });
}
