// @vitest-environment jsdom
import { act, render, renderHook } from "@testing-library/react";
import type { ReactNode } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { assign, setup } from "xstate";
import { createFlow } from "./create-flow";
import { pickDeepestKey, resolveStep } from "./meta";
import { configureFlowStorage } from "./storage";

// Importing create-flow also loads expo-router through the back coordinator; with the mock the
// tests need no native navigation.
vi.mock("expo-router", () => ({ useRouter: vi.fn(), useNavigation: vi.fn() }));

interface Context {
  name: string;
  secret: string;
  count: number;
}
type Event =
  | { type: "NEXT" | "PROCEED" | "BACK" | "EXIT_REQUESTED" }
  | { type: "NAME"; name: string }
  | { type: "COUNT" };

/**
 * Middle and its child both have a meta, so the tests can tell which one names the step. The way
 * out is EXIT_REQUESTED but not EXIT, so onExit has to reach its second choice.
 */
const machine = setup({
  types: {
    context: {} as Context,
    events: {} as Event,
    input: {} as { serverContext?: Partial<Context>; restoredContext?: Partial<Context> },
    meta: {} as { href?: string; routable?: boolean; title?: string },
  },
}).createMachine({
  id: "trip",
  // The later spread wins: defaults, then restored fields, then those of the server.
  context: ({ input }) => ({
    name: "",
    secret: "",
    count: 0,
    ...input.restoredContext,
    ...input.serverContext,
  }),
  initial: "start",
  on: {
    NAME: { actions: assign(({ event }) => ({ name: event.name, secret: "1234" })) },
    COUNT: { actions: assign(({ context }) => ({ count: context.count + 1 })) },
  },
  states: {
    start: { meta: { title: "Start" }, on: { PROCEED: "middle", NEXT: "middle" } },
    middle: {
      initial: "deep",
      meta: { title: "Middle" },
      on: { BACK: "start", PROCEED: "end", EXIT_REQUESTED: "end" },
      states: { deep: { meta: { title: "Deep", href: "/welcome" } } },
    },
    end: { type: "final" },
  },
});

const KEY = "flow.trip";
let stored: Map<string, string>;
const warn = vi.fn();

/**
 * The secret is missing from allowKeys, so a test can look for its value in the stored text.
 */
const createTrip = () =>
  createFlow<typeof machine, { title?: string; href?: "/welcome" }>(machine, {
    storage: { key: KEY, schemaVersion: 1, allowKeys: ["name", "count"] },
    logger: { warn, error: vi.fn() },
  });

// A new map for each test, so no progress leaks from one to the next.
beforeEach(() => {
  stored = new Map();
  warn.mockClear();
  configureFlowStorage({
    getItem: (key) => stored.get(key) ?? null,
    setItem: (key, value) => void stored.set(key, value),
    removeItem: (key) => void stored.delete(key),
  });
});

const inside =
  (trip: ReturnType<typeof createTrip>) =>
  ({ children }: { children: ReactNode }) => <trip.Provider>{children}</trip.Provider>;

test("the deepest state with a meta names the step", () => {
  expect(pickDeepestKey([])).toBeNull();
  // Both keys have two segments, so the alphabet decides; in the next case three segments beat
  // two.
  expect(pickDeepestKey(["onboarding.b", "onboarding.a"])).toBe("onboarding.a");
  expect(pickDeepestKey(["onboarding.welcome", "onboarding.number.pending"])).toBe(
    "onboarding.number.pending",
  );
  // Without an href the route is made of the key's last segment, here start.
  expect(resolveStep({ getMeta: () => ({ "trip.start": {} }) })?.href).toBe("/start");
  expect(resolveStep({ getMeta: () => ({}) })).toBeNull();
});

test("a restart goes on from the kept fields, in the first state", () => {
  const trip = createTrip();
  const first = render(<trip.Provider>{null}</trip.Provider>);
  act(() => trip.send({ type: "NAME", name: "Ada" }));
  act(() => trip.send({ type: "NEXT" }));
  expect(stored.get(KEY)).not.toContain("1234");
  first.unmount();
  // Unmounting removed the only registration, so there is no current run.
  expect(trip.snapshot()).toBeNull();

  const second = render(<trip.Provider input={{ serverContext: { count: 7 } }}>{null}</trip.Provider>);
  // The first run had got to middle, but only context is stored, so this one begins in start. The
  // server's count of 7 beats the stored 0, and the secret is back at its default.
  expect(trip.snapshot()).toMatchObject({ value: "start", context: { name: "Ada", secret: "", count: 7 } });
  second.unmount();

  // The first text makes JSON.parse throw, the second has version 2 where schemaVersion is 1;
  // restore answers undefined for both.
  for (const unusable of ["{", JSON.stringify({ version: 2, context: { name: "Ada" } })]) {
    stored.set(KEY, unusable);
    const { unmount } = render(<trip.Provider>{null}</trip.Provider>);
    expect(trip.snapshot()?.context.name).toBe("");
    unmount();
  }
});

test("a reset forgets everything, and its screens follow the new run", () => {
  const trip = createTrip();
  const { result } = renderHook(() => trip.useSnapshot(({ value, context }) => [value, context.name]), {
    wrapper: inside(trip),
  });
  act(() => trip.send({ type: "NAME", name: "Ada" }));
  act(() => trip.send({ type: "NEXT" }));
  act(() => trip.reset());
  // The hook now reads the new actor, which began without server or restored fields.
  expect(result.current).toEqual(["start", ""]);
  expect(stored.get(KEY)).not.toContain("Ada");
  act(() => trip.send({ type: "NAME", name: "Bo" }));
  expect(result.current).toEqual(["start", "Bo"]);
});

test("a screen is drawn again only for what it selected", () => {
  const trip = createTrip();
  const drawn = vi.fn();
  renderHook(() => drawn(trip.useSnapshot(({ context }) => ({ name: context.name }))), {
    wrapper: inside(trip),
  });
  act(() => trip.send({ type: "COUNT" }));
  // The provider's first render has no run and draws no children, so the one call comes from the
  // render after it. COUNT gives the selector a new object with an equal name, which the shallow
  // comparison drops.
  expect(drawn).toHaveBeenCalledTimes(1);
  act(() => trip.send({ type: "NAME", name: "Ada" }));
  expect(drawn).toHaveBeenLastCalledWith({ name: "Ada" });
});

test("the controller sends the first event that the state accepts", () => {
  const trip = createTrip();
  const { result } = renderHook(
    () => ({ controller: trip.useController(), meta: trip.useMeta(), name: trip.useSend("NAME") }),
    { wrapper: inside(trip) },
  );
  const { controller } = result.current;
  act(() => controller.onBack());
  expect(result.current.meta.title).toBe("Start");
  act(() => controller.onNext());
  expect(result.current.meta.title).toBe("Deep");
  expect(result.current.controller.can({ type: "BACK" })).toBe(true);
  // The hook spreads the payload before its own type, so OTHER is overwritten and NAME arrives.
  act(() => result.current.name({ name: "Ada", type: "OTHER" } as { name: string }));
  expect(controller.snapshot().context.name).toBe("Ada");
  act(() => controller.onExit());
  expect(controller.snapshot().status).toBe("done");
  // The final state has no meta, for which useMeta gives an empty record.
  expect(result.current.meta).toEqual({});
});

test("outside its provider the flow says so, and speaks for the provider mounted last", () => {
  const trip = createTrip();
  trip.send({ type: "NEXT" });
  trip.reset();
  // The part between the first two dots of a message holds the operation and the notice.
  expect(warn.mock.calls.map(([message]) => message.split(".")[1])).toEqual([
    "send: provider is not mounted; call ignored",
    "reset: provider is not mounted; call ignored",
  ]);
  expect(trip.can({ type: "NEXT" })).toBe(false);
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(() => renderHook(() => trip.useMeta())).toThrow("useFlowMeta must be called inside <Flow.Provider>");

  const first = render(<trip.Provider>{null}</trip.Provider>);
  const second = render(<trip.Provider>{null}</trip.Provider>);
  act(() => trip.send({ type: "NEXT" }));
  second.unmount();
  // NEXT went to the second provider, so the first, current again, is still in start.
  expect(trip.snapshot()?.value).toBe("start");
  first.unmount();
});
