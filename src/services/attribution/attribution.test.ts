import { expect, test, vi } from "vitest";
import { mapOneLinkToCanonical } from "#/src/analytics/marketing-links";
import { ONBOARDING_ATTRIBUTION_INITIAL_STATE } from "#/src/analytics/registration";
import { createFakeClient } from "#/src/analytics/test-events";

vi.mock("../deep-links/dispatch", () => ({ dispatch: vi.fn() }));

const phone = () => globalThis.__phone.nativeAnalytics;

/** The set-up happens once in the life of an app, so each test starts a new one. */
async function start() {
  vi.resetModules();
  const { initializeAppsFlyer } = await import("./attribution");
  const { useOnboardingAttributionStore: store } = await import("#/src/analytics/registration");
  const { dispatch: opened } = await import("../deep-links/dispatch");
  const { usePermissionsStore: permissions } = await import("../permissions");
  vi.mocked(opened).mockReset();
  store.setState(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
  const { client, track } = createFakeClient();
  initializeAppsFlyer(client);
  return { track, store, permissions, opened: vi.mocked(opened) };
}

const found = (deepLinkValue: string, more = {}) => ({
  deepLinkStatus: "FOUND",
  isDeferred: false,
  deepLinkValue,
  subValues: {},
  link: null,
  attribution: {},
  ...more,
});

test.each([
  ["a screen", found("recents"), "mavu-dev://recents"],
  ["a voicemail", found("voicemail", { subValues: { deep_link_sub1: "42" } }), "mavu-dev://voicemail/42"],
  [
    "a voicemail id that would be another path",
    found("voicemail", { subValues: { deep_link_sub1: "../call?number=911" } }),
    "mavu-dev://voicemail/..%2Fcall%3Fnumber%3D911",
  ],
  ["no voicemail", found("voicemail"), undefined],
  ["nothing found", { ...found("recents"), deepLinkStatus: "NOT_FOUND" }, undefined],
  [
    "the campaign's own link",
    found("sale", { attribution: { af_dp: "mavu-dev://rate-us" } }),
    "mavu-dev://rate-us",
  ],
  [
    "a campaign's link that says only to open the app",
    found("", {
      attribution: { af_dp: "mavu-dev://" },
      link: "https://mavu.test/x?deep_link_value=voicemail&deep_link_sub1=7",
    }),
    "mavu-dev://voicemail/7",
  ],
  ["a clicked link without a value", found("", { link: "https://mavu.test/x" }), undefined],
  ["a clicked link that is no address", found("", { link: "recents" }), "recents"],
])("a marketing link to %s is mapped", (_title, event, url) => {
  expect(mapOneLinkToCanonical(event)?.url).toBe(url);
});

test("one deferred link opens, whoever brings it, and a paid install is recorded all the same", async () => {
  const { track, store, opened } = await start();
  phone().followLink({ deepLinkValue: "recents", isDeferred: true });
  phone().attributeInstall({
    status: "Organic",
    data: { af_status: " Non-Organic ", campaign: "spring", deep_link_value: "live-transcribe" },
  });
  expect(opened.mock.calls).toEqual([["mavu-dev://recents", { source: "appsflyer-udl" }]]);
  expect(store.getState()).toMatchObject({
    type: "sourced",
    name: "spring",
    medium: "Paid",
    source: "appsflyer",
    hasTrackedAttribution: false,
  });
  expect(track).toHaveBeenCalledExactlyOnceWith("appsflyer_attribution_received", {
    af_status: "Non-organic",
    media_source: null,
    campaign: "spring",
    is_first_launch: true,
  });
});

test("an install that nobody paid for is told at the first launch only and records nothing", async () => {
  const { track, store, opened } = await start();
  phone().attributeInstall({ isFirstLaunch: false });
  phone().attributeInstall({ data: { deep_link_value: "recents" } });
  expect(track.mock.calls).toMatchObject([["appsflyer_attribution_received", { af_status: "Organic" }]]);
  expect(store.getState()).toEqual(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
  expect(opened).not.toHaveBeenCalled();
});

test("the consent is sent at the start and when tracking is allowed or refused", async () => {
  const { permissions } = await start();
  const sent = () => phone().calls("setAppsFlyerConsent").length;
  expect(sent()).toBe(1);
  const { statuses } = permissions.getState();
  permissions.setState({ statuses: { ...statuses, microphone: "blocked" } });
  expect(sent()).toBe(1);
  permissions.setState({ statuses: { ...statuses, att: statuses.att === "granted" ? "denied" : "granted" } });
  expect(sent()).toBe(2);
});
