// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import {
  applyVerificationSnackbarMock,
  configureDebugger,
  debugActions,
  getPanels,
  registerDebugPanel,
  registerFeatureFlag,
  subscribe,
  useDebugOverrides,
  useDebugStore,
  useFeatureFlag,
} from "./index";

const panel = {
  id: "panel",
  label: "Panel",
  controls: [
    { key: "a", label: "A", type: "picker", defaultValue: "Off" },
    { key: "b", label: "B", type: "toggle" },
  ],
} as const;

registerDebugPanel(panel);
registerFeatureFlag({ id: "flag", label: "Flag", description: "", defaultValue: true });

beforeEach(() => {
  configureDebugger(true);
  debugActions.clearAll();
});

it("lays the developer's values over a panel's defaults, and shows none while the debugger is off", () => {
  const read = () => useDebugOverrides("panel");
  const { result } = renderHook(read);
  expect(result.current).toEqual({ a: "Off" });
  act(() => debugActions.setOverride("panel", "b", true));
  expect(result.current).toEqual({ a: "Off", b: true });
  act(() => debugActions.applyPreset("panel", { a: "Name" }));
  expect(result.current).toEqual({ a: "Name" });
  configureDebugger(false);
  expect(renderHook(read).result.current).toEqual({});
});

it("reads values of a panel that nobody registered", () => {
  debugActions.setOverride("tuning", "speed", 2);
  expect(renderHook(() => useDebugOverrides("tuning")).result.current).toEqual({ speed: 2 });
  act(() => debugActions.clearPanel("tuning"));
  expect(renderHook(() => useDebugOverrides("tuning")).result.current).toEqual({});
});

it("takes a stored flag before its default, which alone holds while the debugger is off", () => {
  const read = () => [useFeatureFlag("flag"), useFeatureFlag("unknown")];
  const { result } = renderHook(read);
  expect(result.current).toEqual([true, false]);
  act(() => {
    debugActions.setFlag("flag", false);
    debugActions.toggleFlag("unknown");
  });
  expect(result.current).toEqual([false, true]);
  configureDebugger(false);
  expect(renderHook(read).result.current).toEqual([true, false]);
});

it("keeps the first registration of an id and tells each listener of new ones", () => {
  const second = vi.fn();
  const leave = subscribe(() => leave());
  const leaveSecond = subscribe(second);
  registerDebugPanel({ ...panel, label: "Another" });
  expect(second).not.toHaveBeenCalled();
  registerDebugPanel({ ...panel, id: "new" });
  leaveSecond();
  registerDebugPanel({ ...panel, id: "newer" });
  expect(second).toHaveBeenCalledTimes(1);
  expect(getPanels().map(({ label }) => label)).toEqual(["Panel", "Panel", "Panel"]);
});

it("stores everything but the open sheet", () => {
  debugActions.setPanelOpen(true);
  debugActions.setActiveTabIndex(2);
  const stored = JSON.parse(localStorage.getItem("mavu.stores\\mavu.store.debug") ?? "");
  expect(stored).toEqual({
    state: {
      overrides: {},
      flags: {},
      bubblePosition: { x: -1, y: -1 },
      bubbleHidden: false,
      activeTabIndex: 2,
    },
    version: 0,
  });
  expect(useDebugStore.getState().panelOpen).toBe(true);
});

it("mocks an invalid name or e-mail, also before the user has loaded", () => {
  const user = { email: "ada@example.org", isEmailValid: true, isNameValid: true };
  expect(applyVerificationSnackbarMock(user, "Off")).toBe(user);
  expect(applyVerificationSnackbarMock(user, "Name")).toEqual({ ...user, isNameValid: false });
  expect(applyVerificationSnackbarMock(undefined, "Email")).toEqual({
    email: expect.stringContaining("@"),
    isEmailValid: false,
    isNameValid: true,
  });
});
