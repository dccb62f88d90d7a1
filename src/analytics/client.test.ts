import { expect, test, vi } from "vitest";
import { createAnalyticsClient } from "./client";
import type { AnalyticsEvent } from "./event";
import type { AnalyticsPlugin } from "./plugin";
import { createMemoryStorage } from "./test-events";

function setUp(plugins: AnalyticsPlugin[] = []) {
  const storage = createMemoryStorage();
  const onPluginError = vi.fn();
  let ids = 0;
  const start = () => {
    const events: AnalyticsEvent[] = [];
    const keep = <Event extends AnalyticsEvent>(event: Event) => {
      events.push(event);
      return event;
    };
    const sink: AnalyticsPlugin = {
      name: "sink",
      type: "destination",
      track: keep,
      identify: keep,
      screen: keep,
    };
    const client = createAnalyticsClient({
      storage,
      generateEventId: () => `event-${++ids}`,
      generateAnonymousId: () => `anonymous-${++ids}`,
      globalProperties: { platform: "android" },
      source: "relay-app",
      plugins: [...plugins, sink],
      onPluginError,
    });
    return { client, events };
  };
  return { start, onPluginError };
}

test("an event carries the install, the user once known, and an id that no caller can change", async () => {
  const { client, events } = setUp().start();
  const heard = vi.fn();
  client.onTrack(heard);
  await client.track("call_started", { kind: "relay", client_event_id: "mine" });
  await client.screen("recents");
  await client.identify("ann", {});
  await client.track("call_ended");
  expect(events).toMatchObject([
    {
      type: "track",
      event: "call_started",
      anonymous_id: "anonymous-1",
      message_id: "event-2",
      context: { platform: "android" },
      source: "relay-app",
      properties: { kind: "relay", client_event_id: "event-2" },
    },
    { type: "screen", name: "recents", properties: { client_event_id: "event-3" } },
    { type: "identify", user_id: "ann", traits: {} },
    { event: "call_ended", user_id: "ann" },
  ]);
  expect(events[0]).not.toHaveProperty("user_id");
  expect(heard.mock.calls).toEqual([
    ["call_started", { kind: "relay", client_event_id: "mine" }],
    ["call_ended", undefined],
  ]);
});

test("install and user outlast a restart; a reset forgets both", async () => {
  const { start } = setUp();
  const first = start();
  await first.client.identify("ann", {});

  const { client, events } = start();
  await client.track("opened");
  await client.identify("ann", {});
  expect(events).toMatchObject([{ event: "opened", user_id: "ann", anonymous_id: "anonymous-1" }]);

  await client.reset();
  await client.track("opened");
  await client.identify("ann", {});
  const [, opened, identify] = events;
  expect(opened).not.toHaveProperty("user_id");
  expect(opened?.anonymous_id).not.toBe("anonymous-1");
  expect(identify).toMatchObject({ type: "identify", user_id: "ann" });
});

test("a trait is sent when its text changes or the user does", async () => {
  const { client, events } = setUp().start();
  await client.identify("ann", { plan: 1, nothing: null, absent: undefined });
  await client.identify("ann", { plan: "1" });
  await client.identify("ann", { plan: 2 });
  await client.identify("bob", { plan: 2 });
  expect(events.map((event) => event.type === "identify" && [event.user_id, event.traits])).toEqual([
    ["ann", { plan: "1", nothing: "null" }],
    ["ann", { plan: "2" }],
    ["bob", { plan: "2" }],
  ]);
});

test("enrichment builds on what came before, and a broken plugin costs only its own part", async () => {
  const adds = (name: string, fact: object): AnalyticsPlugin => ({
    name,
    type: "enrichment",
    track: async (event) => ({ ...event, context: { ...event.context, ...fact } }),
  });
  const broken: AnalyticsPlugin = {
    name: "broken",
    type: "enrichment",
    track: () => {
      throw new Error("no answer");
    },
  };
  const { start, onPluginError } = setUp([adds("first", { a: 1, b: 1 }), broken, adds("second", { b: 2 })]);
  const { client, events } = start();
  await client.track("opened");
  expect(events[0]?.context).toEqual({ platform: "android", a: 1, b: 2 });
  expect(onPluginError).toHaveBeenCalledExactlyOnceWith(broken, new Error("no answer"));
});
