/*
 * Drives the bridge against the simulated phone in `globalThis.__phone`. One test counts the links
 * a handler hears as its subscriptions end; the other looks at what is left of a push payload when
 * it reaches the native side.
 */
import { expect, test, vi } from "vitest";
import { sendAppsFlyerPushPayload, subscribeAppsFlyerDeepLink } from "./native-bridge";

const phone = () => globalThis.__phone.nativeAnalytics;

test("links are delivered as long as anybody listens", () => {
  const heard = vi.fn();
  const [first, second] = [subscribeAppsFlyerDeepLink(heard), subscribeAppsFlyerDeepLink(heard)];
  first();
  // Ending a subscription twice must count once. A second decrement would take the count from 1 to
  // 0 and switch links off while the second subscription still listens.
  first();
  phone().followLink({ deepLinkValue: "one" });
  expect(heard).toHaveBeenCalledOnce();
  second();
  phone().followLink({ deepLinkValue: "two" });
  expect(heard).toHaveBeenCalledOnce();
});

test("a tapped notification tells its campaign, not who called", () => {
  void sendAppsFlyerPushPayload({
    af: { pid: "push" },
    type: "missed_call",
    number: "+12125550100",
    callSid: "CA1",
    access_token: "secret",
    deepLink: "mavu://recents/CA1",
    body: "Missed call from (212) 555-0100",
    custom: { room_id: "room-1", campaign: "spring", retry: "mavu://call?number=%2B12125550100" },
  });
  expect(phone().calls("sendAppsFlyerPushPayload").at(-1)?.args).toEqual([
    { af: { pid: "push" }, type: "missed_call", custom: { campaign: "spring" } },
  ]);
});
