/*
 * Tests the deep link, app lifecycle and console plugins against fakes. A fake client records the
 * `track` calls, and the platform's subscriptions are replaced by functions that hand their
 * listener to the test, which then plays the phone's part. The expected calls are compared in
 * order, so they also fix the sequence of events.
 */
import { expect, test, vi } from "vitest";
import { createFakeClient, createMemoryStorage, identified, tracked, viewed } from "../test-events";
import { AppLifecyclePlugin } from "./app-lifecycle";
import { ConsolePlugin } from "./console";
import { createDeepLinkPlugin, DeepLinkPlugin } from "./deep-link";

test("an opened link is tracked once, by its route and the names of its parameters", async () => {
  const { client, track } = createFakeClient();
  // Replaced by the plugin's own listener as soon as it subscribes.
  let receive = (_url: string) => {};
  new DeepLinkPlugin({
    getInitialURL: async () => "launch",
    subscribe: (listener) => {
      receive = listener;
      return () => {};
    },
    normalize: (url) => {
      // Null stands for a link that can't be normalized; such a link must not be tracked.
      if (url === "tel:") return null;
      const query: Record<string, string> = url === "arrived" ? { b: "1", a: "2" } : {};
      return { path: `/${url}`, query };
    },
  }).configure(client);
  // The launch link is read asynchronously, so its event has to arrive before further links are
  // sent.
  await vi.waitFor(() => expect(track).toHaveBeenCalledOnce());
  // "launch" repeats the link already tracked and "tel:" has no route, which leaves "arrived" as
  // the second event.
  for (const url of ["launch", "tel:", "arrived"]) receive(url);
  // The query `{ b, a }` is told as the sorted names "a" and "b"; its values must not appear.
  expect(track.mock.calls).toEqual([
    ["deep_link_opened", { source: "cold-start", path: "/launch", has_query: false }],
    ["deep_link_opened", { source: "url-event", path: "/arrived", has_query: true, query_keys: ["a", "b"] }],
  ]);
});

// The expected paths hold placeholders, or end early, where the link has a call id or a phone
// number.
test.each([
  ["mavu://recents?b=1", "/recents"],
  ["mavu://recents/CA123", "/recents/:id"],
  ["mavu://native-call/%2B12125550100", "/native-call/:number"],
  ["mavu://contacts/+12125550100", "/contacts"],
])("of the link %s, the event tells the path %s", (url, path) => {
  const { client, track } = createFakeClient();
  const plugin = createDeepLinkPlugin();
  plugin.configure(client);
  globalThis.__phone.linking.receive(url);
  plugin.shutdown();
  expect(track).toHaveBeenCalledExactlyOnceWith("deep_link_opened", expect.objectContaining({ path }));
});

test("starts, updates, openings and a run that ended in the foreground are told apart", () => {
  // Shared by all starts in this test, so each `start` acts as the next run of the same installed
  // app.
  const storage = createMemoryStorage();
  let report = (_state: string) => {};
  const start = (build: string, former: { source: string } | null = null) => {
    const { client, track } = createFakeClient();
    new AppLifecyclePlugin({
      storage,
      // Every run starts in the foreground, hence an "app_opened" without any reported state.
      getCurrentState: () => "active",
      subscribe: (listener) => {
        report = listener;
        return () => {};
      },
      getAppInfo: () => ({ version: "1.0.0", build }),
      getLegacyAppInfo: () => former,
      trackProbableCrash: true,
    }).configure(client);
    return track;
  };
  const names = (track: ReturnType<typeof start>) => track.mock.calls.map(([name]) => name);

  const first = start("1");
  // The change to "inactive" and back is neither a closing nor an opening; the first event after
  // the start comes with "background".
  for (const state of ["inactive", "active", "background", "active", "background"]) report(state);
  expect(names(first)).toEqual([
    "app_installed",
    "app_opened",
    "app_backgrounded",
    "app_opened",
    "app_backgrounded",
  ]);
  // The run before ended in the background, so this start reports no crash.
  expect(names(start("1"))).toEqual(["app_opened"]);
  const updated = start("2");
  // The second run never reported "background", which counts as a probable crash; the build going
  // from 1 to 2 adds the update.
  expect(names(updated)).toEqual(["app_probably_crashed", "app_updated", "app_opened"]);
  expect(updated.mock.calls[1]?.[1]).toMatchObject({ build: "2", previous_build: "1" });

  // With nothing stored, the start would count as an installation, but the info of a former app
  // makes it an update.
  storage.clear();
  expect(start("3", { source: "segment" }).mock.calls[0]).toMatchObject([
    "app_updated",
    { previous_source: "segment" },
  ]);
});

test("the console tells what is tracked only while its switch is on", () => {
  const log = vi.fn();
  // The same object is changed between the calls, so the plugin has to read it at each event.
  const debug = { enabled: false, level: "compact" as "compact" | "verbose" };
  const plugin = new ConsolePlugin(log, { getDebugConfig: () => debug });
  plugin.track?.(tracked("silent"));
  debug.enabled = true;
  plugin.track?.(tracked("opened", { client_event_id: "1", version: "1.0.0" }));
  plugin.screen?.(viewed("recents", { client_event_id: "2", previous_screen: null }));
  debug.level = "verbose";
  plugin.identify?.(identified("ann", { plan: "1" }));
  // "silent" is missing because the switch was off. In compact form the event id and version are
  // left out, and a name with nothing left to show stands alone; a null property is still shown.
  expect(log.mock.calls).toEqual([
    ["opened"],
    ["screen recents", { previous_screen: null }],
    ["identify", { plan: "1", device: undefined }],
  ]);
});
