/*
 * Checks which ids the advertising and attribution plugins add to an event. Every test sends a
 * plain "opened" event through a plugin's `track` and compares the fields that come on top of the
 * standard ones, so an id with an unexpected value fails as surely as a missing one. The sources
 * of the ids are stubs handed to the constructors.
 */
import { expect, test, vi } from "vitest";
import { tracked } from "../test-events";
import { AdvertisingIdPlugin } from "./advertising-id";
import { AttributionIdsPlugin } from "./attribution-ids";

const enrich = async (plugin: AdvertisingIdPlugin | AttributionIdsPlugin) => {
  // The plugin's answer is spread last, so its fields win; the standard fields are then taken off
  // and `ids` holds the rest.
  const { type, event, properties, context, anonymous_id, timestamp, message_id, ...ids } = {
    ...tracked("opened"),
    ...(await plugin.track?.(tracked("opened"))),
  };
  return ids;
};

test.each([
  [
    { platform: "android", advertisingId: "gaid", trackingStatus: "denied" },
    { advertising_id: "gaid", att_status: "denied" },
  ],
  [{ platform: "android", advertisingId: "", trackingStatus: "denied" }, { att_status: "denied" }],
  [{ platform: "ios", advertisingId: "idfa", trackingStatus: "denied" }, { att_status: "denied" }],
  [
    { platform: "ios", advertisingId: "idfa", trackingStatus: "authorized" },
    { idfa: "idfa", att_status: "authorized" },
  ],
] as const)("the phone's answer %o becomes %o", async (info, expected) => {
  const plugin = new AdvertisingIdPlugin({
    getAdvertisingTrackingInfo: async () => info,
    shouldLoad: () => true,
  });
  expect(await enrich(plugin)).toEqual(expected);
});

test("ids are asked for until there is one; only the app instance is renewed with the user", async () => {
  // Each source answers differently the first time, which shows whether a later event asks it
  // again.
  const getAppsFlyerUid = vi.fn().mockResolvedValueOnce("").mockResolvedValue("flyer");
  const getFirebaseAppInstanceId = vi.fn().mockResolvedValueOnce("one").mockResolvedValue("two");
  const getFirebaseSessionId = vi.fn().mockRejectedValueOnce(new Error()).mockResolvedValue(" 42 ");
  const plugin = new AttributionIdsPlugin({
    deviceId: "device",
    getAppsFlyerUid,
    getFirebaseAppInstanceId,
    getFirebaseSessionId,
  });
  // An empty uid and a rejected session id are left out; neither keeps the event from coming
  // through.
  expect(await enrich(plugin)).toEqual({ device_id: "device", ga4_app_instance_id: "one" });
  const complete = { device_id: "device", appsflyer_id: "flyer", ga4_session_id: "42" };
  // The app instance is still "one" although a second call would answer "two", so the first answer
  // was kept.
  expect(await enrich(plugin)).toEqual({ ...complete, ga4_app_instance_id: "one" });
  plugin.reset();
  expect(await enrich(plugin)).toEqual({ ...complete, ga4_app_instance_id: "two" });
  // Three events, two calls: the first answered "", the second "flyer", and that one outlasted
  // `reset`.
  expect(getAppsFlyerUid).toHaveBeenCalledTimes(2);
});

// Zero, a negative number, trailing letters and no answer all leave the session field out, whereas
// " 42 " above comes through trimmed.
test.each(["0", "-5", "12a", "", null])("%o is no session", async (id) => {
  const none = async () => "";
  const plugin = new AttributionIdsPlugin({
    deviceId: "device",
    getAppsFlyerUid: none,
    getFirebaseAppInstanceId: none,
    getFirebaseSessionId: async () => id,
  });
  expect(await enrich(plugin)).toEqual({ device_id: "device" });
});
