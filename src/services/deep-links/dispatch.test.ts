// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { router } from "expo-router";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { Alert } from "#/src/design-system/alert";
import { authRoutingActions } from "#/src/services/auth/routing";
import { authStorage, BEARER_TOKEN_KEY, SESSION_DATA_KEY } from "#/src/services/auth/storage";
import { registerCallActions } from "./call-actions";
import { dispatch, useLinkHandler } from "./dispatch";
import { PENDING_TTL_MS, pendingLinkActions, readPendingLink, usePendingLinkStore } from "./pending-link";

const phone = vi.hoisted(() => ({
  launchUrl: null as string | null,
  open: (_url: string) => {},
  segments: ["(app)", "(tabs)", "recents"],
}));

vi.mock("expo-router", () => ({
  router: { navigate: vi.fn(), dismissTo: vi.fn() },
  useSegments: () => phone.segments,
}));
vi.mock("#/src/design-system/alert", () => ({ Alert: { alert: vi.fn() } }));
vi.mock("#/src/platform/linking", () => ({
  linking: {
    getInitialURL: async () => phone.launchUrl,
    clearInitialURL: () => {
      phone.launchUrl = null;
    },
    onURL: (listener: (url: string) => void) => {
      phone.open = listener;
      return { remove: () => {} };
    },
  },
}));

function signIn(onboardingCompleted = true) {
  authStorage.set(BEARER_TOKEN_KEY, "token");
  authStorage.set(SESSION_DATA_KEY, JSON.stringify({ user: { id: "1", onboardingCompleted } }));
}

const opened = () =>
  vi.mocked(router.navigate).mock.calls.map(([href]) => (href as { pathname: string }).pathname);

beforeEach(() => {
  vi.useFakeTimers();
  vi.mocked(router.navigate).mockReset();
  vi.mocked(Alert.alert).mockReset();
  phone.launchUrl = null;
  pendingLinkActions.clear();
  authRoutingActions.markUnauthed();
});
afterEach(() => vi.useRealTimers());

describe("with somebody signed in", () => {
  beforeEach(() => signIn());

  it("opens the screen; the path's parameters win over the query's", () => {
    dispatch("/recents/7?id=8&from=mail", { source: "url-event" });
    vi.advanceTimersByTime(300);
    expect(router.navigate).toHaveBeenCalledExactlyOnceWith(
      { pathname: "/(app)/(tabs)/recents/[id]", params: { id: "7", from: "mail" } },
      { withAnchor: true },
    );
  });

  it("tries three times while the router isn't ready", () => {
    vi.mocked(router.navigate).mockImplementation(() => {
      throw new Error("Attempted to navigate before mounting");
    });
    dispatch("/recents", { source: "cold-start" });
    vi.advanceTimersByTime(899);
    expect(opened()).toHaveLength(2);
    vi.advanceTimersByTime(5000);
    expect(opened()).toHaveLength(3);
  });

  it("opens a link once that the attribution service repeats within two seconds", () => {
    const repeat = () => dispatch("/dialer", { source: "appsflyer-udl" });
    dispatch("/dialer", { source: "url-event" });
    dispatch("/dialer", { source: "url-event" });
    vi.advanceTimersByTime(1500);
    repeat();
    vi.advanceTimersByTime(500);
    expect(opened()).toHaveLength(2);
    // The dropped repeat has not made the window longer.
    repeat();
    vi.advanceTimersByTime(300);
    expect(opened()).toHaveLength(3);
  });

  it("starts a call only after the user's yes, and tells no log its number", () => {
    const info = vi.spyOn(console, "info").mockImplementation(() => {});
    const startCall = vi.fn();
    registerCallActions({ canCall: () => true, startCall, handleNativeCallAction: () => true });
    dispatch("mavu://call?number=%2B12125550100", { source: "url-event" });
    expect(JSON.stringify(info.mock.calls)).not.toContain("55501");
    info.mockRestore();

    const [title, , buttons] = vi.mocked(Alert.alert).mock.calls[0] ?? [];
    expect(title).toBe("Call (212) 555-0100?");
    buttons?.[0]?.onPress?.();
    expect(startCall).not.toHaveBeenCalled();
    buttons?.[1]?.onPress?.();
    expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", "+12125550100", "deep-link");

    dispatch("mavu://call", { source: "url-event" });
    expect(Alert.alert).toHaveBeenCalledOnce();
  });
});

describe("with nobody signed in", () => {
  it("keeps the latest link and opens it once the user has finished the sign-in", async () => {
    const { unmount } = renderHook(useLinkHandler);
    await vi.advanceTimersByTimeAsync(0);
    phone.open("/dialer");
    phone.open("mavu://voicemail");
    signIn(false);
    authRoutingActions.markAuthed(false);
    await vi.advanceTimersByTimeAsync(1000);
    expect(opened()).toEqual([]);

    signIn();
    authRoutingActions.markAuthed(true);
    authRoutingActions.markAuthed(true);
    await vi.advanceTimersByTimeAsync(1000);
    expect(opened()).toEqual(["/(app)/(tabs)/voicemail"]);
    expect(usePendingLinkStore.getState().url).toBeNull();
    unmount();
  });

  it("lets a kept link wait for ten minutes", () => {
    pendingLinkActions.capture("/dialer");
    const { capturedAt } = usePendingLinkStore.getState();
    expect(readPendingLink(Number(capturedAt) + PENDING_TTL_MS)).toBe("/dialer");
    expect(readPendingLink(Number(capturedAt) + PENDING_TTL_MS + 1)).toBeNull();
    expect(usePendingLinkStore.getState().url).toBeNull();
  });
});

it.each([
  ["/settings", ["/(app)/(tabs)/settings"]],
  [null, ["/(app)/(tabs)/dialer"]],
])("at start prefers the launch link %j to the one kept from before", async (launchUrl, expected) => {
  pendingLinkActions.capture("/dialer");
  signIn();
  phone.launchUrl = launchUrl;
  const { unmount } = renderHook(useLinkHandler);
  await vi.advanceTimersByTimeAsync(1000);
  expect(opened()).toEqual(expected);
  unmount();
});
