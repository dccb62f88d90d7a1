// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, cleanup, render, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { appClient } from "#/src/api/app-client";
import { MavuClientProvider } from "#/src/api/client-provider";
import { getSettingsQueryKey, getUserQueryKey } from "#/src/api/options";
import { registerCallActivity } from "#/src/foundation/on-call";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { createListeners } from "#/src/platform/subscription";
import { heartbeat } from "./heartbeat";
import { MavuHeartbeatProvider, useHeartbeat } from "./provider";
import type { HeartbeatHandler } from "./socket";

const world = vi.hoisted(() => ({ isAuthenticated: false, isOnCall: false, isOpen: false }));

vi.mock("#/src/services/auth/session", () => ({ useSession: () => ({ ...world }) }));

const handlers = new Map<string, HeartbeatHandler>();
const callChanges = createListeners();
const queryClient = new QueryClient();

const tree = () => (
  <QueryClientProvider client={queryClient}>
    <MavuClientProvider client={appClient}>
      <MavuHeartbeatProvider>{null}</MavuHeartbeatProvider>
    </MavuClientProvider>
  </QueryClientProvider>
);

beforeEach(() => {
  vi.spyOn(heartbeat, "connect").mockImplementation(async () => {
    world.isOpen = true;
  });
  vi.spyOn(heartbeat, "disconnect").mockImplementation(() => {
    world.isOpen = false;
  });
  vi.spyOn(heartbeat, "on").mockImplementation((event, handler) => {
    handlers.set(event, handler);
    return () => void handlers.delete(event);
  });
  registerCallActivity({
    isConnected: () => world.isOnCall,
    hasCalls: () => world.isOnCall,
    subscribe: (listener) => callChanges.add(listener).remove,
  });
});
afterEach(cleanup);

it("is open exactly while somebody signed in looks at the app without being on a call", () => {
  const { rerender } = render(tree());
  const setCall = (isOnCall: boolean) =>
    act(() => {
      world.isOnCall = isOnCall;
      callChanges.emit();
    });
  expect(world.isOpen).toBe(false);

  world.isAuthenticated = true;
  rerender(tree());
  expect(world.isOpen).toBe(true);
  setCall(true);
  expect(world.isOpen).toBe(false);
  changeAppState("background");
  changeAppState("active");
  expect(world.isOpen).toBe(false);
  setCall(false);
  expect(world.isOpen).toBe(true);
  changeAppState("background");
  expect(world.isOpen).toBe(false);
  changeAppState("active");
  expect(world.isOpen).toBe(true);

  world.isAuthenticated = false;
  rerender(tree());
  expect(world.isOpen).toBe(false);
});

it("fetches again exactly what the server says has changed", () => {
  render(tree());
  const refetch = vi.spyOn(queryClient, "refetchQueries").mockResolvedValue();
  handlers.get("user.incoming_call")?.({}, {} as never);
  expect(refetch).not.toHaveBeenCalled();
  handlers.get("user.settings_update")?.({}, {} as never);
  handlers.get("user.profile_update")?.({}, {} as never);
  expect(refetch.mock.calls.map(([filters]) => filters?.queryKey)).toEqual([
    getSettingsQueryKey({ client: appClient }),
    getUserQueryKey({ client: appClient }),
  ]);
});

it("is missed where there is no provider", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(() => renderHook(useHeartbeat)).toThrow("useHeartbeat must be used within HeartbeatProvider");
});
