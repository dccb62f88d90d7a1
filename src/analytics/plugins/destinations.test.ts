/*
 * Runs the same events through the AppsFlyer, Facebook and Firebase plugins and compares what each
 * passes to its network. `setUp` builds the three plugins around mocked native calls and returns
 * both, so a test sends events through `plugins` and then reads the mocks. The cases cover
 * routing, cleaning of names and values, the limit on values, screens, the user's identity and
 * reserved names.
 */
import { expect, test, vi } from "vitest";
import type { DestinationRoutes } from "../destination-routes";
import { identified, tracked, viewed } from "../test-events";
import { AppsFlyerPlugin } from "./appsflyer";
import { FacebookAppEventsPlugin } from "./facebook-app-events";
import { FirebaseAnalyticsPlugin } from "./firebase-analytics";

const everywhere = (eventName: string) => ({
  facebook: { eventName },
  firebase: { eventName },
  appsflyer: { eventName },
});

/**
 * A fresh mock on each call, so that calls to one network function aren't counted for another.
 */
const done = () => vi.fn().mockResolvedValue(undefined);

/**
 * `screens` sets the screen switch for the plugins that look at it. The order of the returned
 * tuple matters, as the last test picks Firebase by its index 2.
 */
function setUp(destinations: DestinationRoutes, screens = true) {
  const appsFlyer = {
    setConsent: done(),
    setCustomerUserId: done(),
    logEvent: done(),
    setDebugLoggingEnabled: done(),
  };
  const facebook = { setDebugLoggingEnabled: done(), logEvent: done() };
  const firebase = {
    setUserId: done(),
    setUserProperty: done(),
    logEvent: done(),
    resetAnalyticsData: done(),
  };
  const common = {
    enabled: true,
    destinations,
    debugLoggingEnabled: () => false,
    trackScreens: () => screens,
  };
  return {
    appsFlyer,
    facebook,
    firebase,
    plugins: [
      new AppsFlyerPlugin({ ...common, ...appsFlyer, getAdvertiserTrackingEnabled: () => true }),
      new FacebookAppEventsPlugin({ ...common, ...facebook }),
      new FirebaseAnalyticsPlugin({ ...common, ...firebase }),
    ] as const,
  };
}

test("only events with a route reach a network, settings once", async () => {
  const { plugins, appsFlyer, facebook, firebase } = setUp({ routed: everywhere("mavu_debug_event") });
  // The events go one after another, so the second "routed" meets settings that the first has
  // already applied.
  for (const plugin of plugins)
    for (const event of ["routed", "private", "routed"]) await plugin.track(tracked(event));
  for (const network of [appsFlyer, facebook, firebase])
    expect(network.logEvent.mock.calls.map(([name]) => name)).toEqual([
      "mavu_debug_event",
      "mavu_debug_event",
    ]);
  // Two routed events reach AppsFlyer, yet consent is set once, because an unchanged setting isn't
  // sent again.
  expect(appsFlyer.setConsent).toHaveBeenCalledExactlyOnceWith({
    isUserSubjectToGdpr: false,
    hasConsentForDataUsage: true,
    hasConsentForAdsPersonalization: true,
    hasConsentForAdStorage: true,
  });
  expect(appsFlyer.setDebugLoggingEnabled).toHaveBeenCalledOnce();
});

test("each network gets names and values by its own rules", async () => {
  const { plugins, appsFlyer, facebook, firebase } = setUp({ buy: everywhere("9 Lives.bought") });
  // Each entry tries a different rule: spaces around a name, a name one network refuses, an
  // overlong string, a boolean, a "ga_" prefix and a list that no network accepts.
  const properties = {
    " af_revenue ": 9.99,
    event: "x",
    long: "x".repeat(150),
    flag: true,
    ga_session: "1",
    list: [1],
  };
  for (const plugin of plugins) await plugin.track(tracked("buy", properties));
  // AppsFlyer gets a trimmed name, a string cut to 100 characters and a currency added because
  // `af_revenue` is a number.
  expect(appsFlyer.logEvent).toHaveBeenCalledWith("9_lives_bought", {
    af_revenue: 9.99,
    event: "x",
    long: "x".repeat(100),
    flag: true,
    ga_session: "1",
    af_currency: "USD",
  });
  // Facebook keeps capitals and spaces in the event name and replaces the dot. It keeps the long
  // string whole, but `event` and the boolean are gone.
  expect(facebook.logEvent).toHaveBeenCalledWith("9 Lives_bought", {
    " af_revenue ": 9.99,
    long: "x".repeat(150),
    ga_session: "1",
  });
  // Firebase names must start with a letter, so "9_lives_bought" gets the prefix "event_". The
  // padded revenue name becomes "_af_revenue_" and is prefixed the same way. The boolean turns
  // into 1, and `ga_session` is dropped.
  expect(firebase.logEvent).toHaveBeenCalledWith("event_9_lives_bought", {
    event__af_revenue_: 9.99,
    event: "x",
    long: "x".repeat(100),
    flag: 1,
  });
});

test("no network gets more than 25 values", async () => {
  const { plugins, appsFlyer, facebook, firebase } = setUp({ many: everywhere("many") });
  const properties = Object.fromEntries(Array.from({ length: 30 }, (_, index) => [`p${index}`, index]));
  // The null comes first to show that a dropped value doesn't use up one of the 25 places: `p0` to
  // `p24` still get through.
  for (const plugin of plugins) await plugin.track(tracked("many", { nothing: null, ...properties }));
  for (const network of [appsFlyer, facebook, firebase])
    expect(Object.keys(network.logEvent.mock.calls[0]?.[1])).toEqual(Object.keys(properties).slice(0, 25));
});

test("screens are logged only while their switch is on", async () => {
  const { plugins, facebook, firebase } = setUp({});
  // The null `previous_screen` must not appear in what either network receives.
  for (const plugin of plugins) await plugin.screen(viewed("Call Preferences", { previous_screen: null }));
  expect(facebook.logEvent).toHaveBeenCalledWith("Viewed Call Preferences Screen", {});
  expect(firebase.logEvent).toHaveBeenCalledWith("screen_view", {
    screen_name: "Call Preferences",
    screen_class: "Call Preferences",
  });
  const off = setUp({}, false);
  for (const plugin of off.plugins) await plugin.screen(viewed("Recents"));
  expect([off.facebook.logEvent.mock.calls, off.firebase.logEvent.mock.calls]).toEqual([[], []]);
});

test("the user is known to AppsFlyer and Firebase until a reset", async () => {
  const { plugins, appsFlyer, firebase } = setUp({});
  // "Age" and "age" end up as the same Firebase property, which is expected once. `google_id` is
  // dropped, and the plan is cut from 40 to 36 characters.
  const traits = { Age: "40", age: "40", google_id: "1", plan: "x".repeat(40) };
  for (const plugin of plugins) await plugin.identify(identified("ann", traits));
  expect(firebase.setUserId).toHaveBeenCalledWith("ann");
  expect(firebase.setUserProperty.mock.calls).toEqual([
    ["age", "40"],
    ["plan", "x".repeat(36)],
  ]);
  for (const plugin of plugins) await plugin.reset();
  // The whole call list is compared, so the test also fixes the order: the user first, then null
  // on reset.
  expect(appsFlyer.setCustomerUserId.mock.calls).toEqual([["ann"], [null]]);
  expect(firebase.resetAnalyticsData).toHaveBeenCalledOnce();
});

// The mixed-case "First_Open" shows that reserved names are recognised whatever their capitals.
test.each(["screen_view", "First_Open"])("Firebase keeps the name %s to itself", async (eventName) => {
  const { plugins, firebase } = setUp({ reserved: everywhere(eventName) });
  await plugins[2].track(tracked("reserved"));
  expect(firebase.logEvent).not.toHaveBeenCalled();
});
