// @vitest-environment jsdom
import { act, cleanup, render } from "@testing-library/react";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { sendAppsFlyerPushPayload } from "#/src/analytics/native-bridge";
import { refetchRecentCalls } from "#/src/api/queries/calls";
import { refetchVoicemailsList } from "#/src/api/queries/voicemails";
import { openSupportConversation } from "#/src/foundation/external-links";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { linking } from "#/src/platform/linking";
import "#/src/platform/notifications";
import { setStatus } from "#/src/platform/permissions/statuses";
import { dispatch } from "#/src/services/deep-links/dispatch";
import { requestDeviceSync } from "#/src/services/device/registration";
import { NotificationManager } from "./manager";
import { useNotificationStore } from "./store";

/**
 * Hoisted so that it exists when the mock factories run, which is before the imports. Cases change
 * the flag and render again to play a sign-in.
 */
const session = vi.hoisted(() => ({ isAuthenticated: true }));

vi.mock("#/src/services/auth/session", () => ({ useSession: () => ({ ...session }) }));
vi.mock("#/src/services/permissions", () => ({ permissionsActions: { request: async () => "granted" } }));
vi.mock("#/src/services/device/registration", () => ({ requestDeviceSync: vi.fn() }));
vi.mock("#/src/services/deep-links/dispatch", () => ({ dispatch: vi.fn() }));
vi.mock("#/src/analytics/native-bridge", () => ({ sendAppsFlyerPushPayload: vi.fn() }));
vi.mock("#/src/foundation/external-links", () => ({ openSupportConversation: vi.fn() }));
vi.mock("#/src/platform/notifications/banner-host", () => ({ NotificationBannerHost: () => null }));
vi.mock("#/src/api/queries/calls", () => ({ refetchRecentCalls: vi.fn(async () => {}) }));
vi.mock("#/src/api/queries/voicemails", () => ({ refetchVoicemailsList: vi.fn(async () => {}) }));

const phone = () => window.__phone.notifications;
/**
 * A timer callback runs after the promise callbacks already queued, so lookups and posts on
 * resolved mocks are finished by then. Wrapping it in act also applies React's updates and
 * effects.
 */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve)));

/**
 * Returns only what this push added to the posted list, whether the phone or the app showed it.
 * The length is taken first because earlier pushes stay in the list.
 */
async function push(message: Parameters<ReturnType<typeof phone>["push"]>[0]) {
  const { length } = phone().posted();
  act(() => void phone().push(message));
  await settle();
  return phone().posted().slice(length);
}

/**
 * Collects the parsed body of each request sent through the fetch stub, which is how the cases see
 * the open tracking.
 */
const events: { metadata: object }[] = [];

beforeEach(async () => {
  // Clears the recorded calls but keeps the implementations given in the factories above.
  vi.clearAllMocks();
  events.length = 0;
  vi.stubGlobal("fetch", async (_url: string, { body }: { body: string }) => {
    events.push(JSON.parse(body));
    return new Response();
  });
  setStatus("notifications", "granted");
  session.isAuthenticated = true;
  // The cases start signed in with a mounted manager; one that needs another start has to unmount
  // this one first.
  render(<NotificationManager />);
  await settle();
});
// Unmounting removes the manager's listeners, so a push in the next case isn't handled twice.
afterEach(cleanup);

describe("a push while the app is in front", () => {
  it("about a call is shown once, by the app, and counted once", async () => {
    // The origin together with the voicemail type makes this a push that the app shows itself. The
    // formatted number as title, in place of "Voicemail", proves that the app's version was the
    // one posted.
    const data = { type: "voicemail", origin: "quendo-backend", number: "+12125550142" };
    const shown = await push({ title: "Voicemail", data });
    expect(shown.map(({ request }) => request.content.title)).toEqual(["(212) 555-0142"]);
    // One refresh each, although the app's own notification is posted as well: its source mark
    // keeps it from refreshing again.
    expect(refetchRecentCalls).toHaveBeenCalledOnce();
    expect(refetchVoicemailsList).toHaveBeenCalledOnce();
    expect(phone().badge()).toBe(1);

    // The app has to leave and come back, because the badge is cleared on a change to "active".
    act(() => changeAppState("background"));
    act(() => changeAppState("active"));
    await settle();
    expect(phone().badge()).toBe(0);
  });

  it("of another sender is shown as it comes", async () => {
    // Without the backend's origin the phone shows the push with its own title, and the manager
    // refreshes the recent calls itself.
    const shown = await push({ title: "You missed a call", data: { type: "missed_call" } });
    expect(shown.map(({ request }) => request.content.title)).toEqual(["You missed a call"]);
    expect(refetchRecentCalls).toHaveBeenCalledOnce();
  });

  it("without texts is shown by the app, or not at all when its type is unknown", async () => {
    // The title stands in the data and not in the content, so the phone has nothing to show and
    // the app posts it. The type comes from the action field.
    expect(await push({ data: { action: "general", title: "News" } })).toHaveLength(1);
    // Plain objects inherit a member of this name, so the case checks that a type isn't accepted
    // just because a lookup finds something.
    expect(await push({ data: { type: "constructor" } })).toHaveLength(0);
    expect(await push({ data: {} })).toHaveLength(0);
  });

  it("of the support chat is left to the chat", async () => {
    const forget = vi.spyOn(MavuAppBridge, "clearSupportPushDelivered");
    // Read beforehand, so the case does not depend on a count left by earlier ones.
    const badge = phone().badge();
    const data = { intercom_push_type: "message", icm_cid: "7", message: "Hello" };
    expect(await push({ title: "Support", body: "Hello", data })).toHaveLength(0);
    // The key joins conversation, author and message with bars. The push names no author, so the
    // middle part is empty.
    expect(forget).toHaveBeenCalledExactlyOnceWith("7||Hello");
    expect(phone().badge()).toBe(badge);
  });
});

describe("a tap", () => {
  const tap = async (data: Record<string, unknown>) => {
    await push({ title: "Tap me", data });
    // Forgets the calls caused by the arrival, so that what is counted afterwards comes from the
    // tap alone.
    vi.clearAllMocks();
    act(() => phone().tap());
    await settle();
  };

  // Each row holds the payload, the link to open and the expected refreshes of calls and
  // voicemails. A link that isn't text gives way to the type's own screen, so 7 becomes
  // "/voicemail". The link to recents refreshes the calls although the type is general.
  it.each([
    [{ type: "missed_call" }, "/recents", [1, 0]],
    [{ type: "voicemail", deepLink: "/voicemail/7" }, "/voicemail/7", [0, 1]],
    [{ type: "voicemail", deepLink: 7 }, "/voicemail", [0, 1]],
    [{ type: "general", deepLink: "mavu://recents/7" }, "mavu://recents/7", [1, 0]],
    [{ type: "permission_missing", deepLink: "/settings" }, "/settings", [0, 0]],
    [{ type: "onboarding_abandonment" }, undefined, [0, 0]],
  ])("on %j opens %s", async (data, link, refreshed) => {
    await tap(data);
    // Where no link is expected, dispatch must not have been called at all.
    expect(vi.mocked(dispatch).mock.calls).toEqual(link ? [[link, { source: "notification" }]] : []);
    expect(
      [refetchRecentCalls, refetchVoicemailsList].map((list) => vi.mocked(list).mock.calls.length),
    ).toEqual(refreshed);
    expect(sendAppsFlyerPushPayload).toHaveBeenCalledExactlyOnceWith(data);
    expect(events).toMatchObject([{ event: "opened", metadata: { type: data.type } }]);
  });

  it("opens the phone's settings for a missing permission", async () => {
    const openSettings = vi.spyOn(linking, "openSettings");
    // Differs from the "/settings" row above in having no link, and only then are the phone's
    // settings opened.
    await tap({ type: "permission_missing" });
    expect(openSettings).toHaveBeenCalledOnce();
  });

  it("waits for a sign-in", async () => {
    // Takes away the signed-in manager from beforeEach, which would otherwise handle the tap at
    // once.
    cleanup();
    session.isAuthenticated = false;
    const { rerender } = render(<NotificationManager />);
    await tap({ type: "missed_call" });
    // Attribution does not wait for the sign-in, but opening the screen does.
    expect(sendAppsFlyerPushPayload).toHaveBeenCalledOnce();
    expect(dispatch).not.toHaveBeenCalled();
    session.isAuthenticated = true;
    rerender(<NotificationManager />);
    await settle();
    expect(dispatch).toHaveBeenCalledOnce();
    // The same response passes through the effect again after the sign-in, and must not be
    // attributed a second time.
    expect(sendAppsFlyerPushPayload).toHaveBeenCalledOnce();
  });

  it("on a support push opens its conversation", async () => {
    // With the app in front, a support push is not posted, so there would be nothing to tap.
    act(() => changeAppState("background"));
    // The numeric conversation id has to arrive as the text "7", and the deep link is ignored for
    // a support push.
    await tap({ intercom_push_type: "message", icm_cid: 7, deepLink: "/recents" });
    expect(openSupportConversation).toHaveBeenCalledExactlyOnceWith("7");
    expect(dispatch).not.toHaveBeenCalled();
    expect(events).toMatchObject([{ provider: "intercom" }]);
  });
});

it("keeps the phone's newest push address and registers the phone with it", () => {
  act(() => phone().renewToken("new"));
  // Renewing with the same token must not register the phone again.
  act(() => phone().renewToken("new"));
  expect(useNotificationStore.getState().deviceToken).toBe("new");
  expect(requestDeviceSync).toHaveBeenCalledExactlyOnceWith("token_change");
});
