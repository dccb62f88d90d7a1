// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import {
  accessibilityActions,
  INITIAL_NATIVE_STATE,
  useAccessibilityStore,
} from "#/src/foundation/accessibility-store";
import { configureDebugger, debugActions } from "#/src/foundation/debug";
import type { Logger } from "#/src/foundation/logger";
import { accessibility } from "#/src/platform/accessibility";
import { A11Y_FLAGS, useAccessibilityInfo } from "./use-accessibility-info";

const phone = () => globalThis.__phone;
const logger = { info: vi.fn(), warn: vi.fn() };
const track = () => renderHook(() => useAccessibilityInfo(accessibilityActions, logger as unknown as Logger));
const state = useAccessibilityStore.getState;

beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  configureDebugger(true);
  debugActions.clearAll();
  phone().accessibility.set({
    screenReader: false,
    reduceMotion: false,
    grayscale: false,
    highTextContrast: false,
  });
  useAccessibilityStore.setState(INITIAL_NATIVE_STATE);
});

it("follows the phone's settings, those without an event from the next return to the app on", async () => {
  phone().accessibility.set({ reduceMotion: true });
  const { unmount } = track();
  expect(state()).toEqual(INITIAL_NATIVE_STATE);
  await waitFor(() => expect(state().reduceMotion).toBe(true));

  act(() => phone().accessibility.set({ screenReader: true, highTextContrast: true, grayscale: true }));
  expect(state()).toMatchObject({
    isScreenReaderEnabled: true,
    android: { highTextContrast: true },
    grayscale: false,
  });

  act(() => phone().appState.set("background"));
  act(() => phone().appState.set("active"));
  await waitFor(() => expect(state().grayscale).toBe(true));

  unmount();
  phone().accessibility.set({ screenReader: false });
  expect(state().isScreenReaderEnabled).toBe(true);
});

it("keeps its values when a read fails, and tells only who asked to know", async () => {
  useAccessibilityStore.setState({ grayscale: true });
  const error = new Error("no service");
  const read = vi.spyOn(accessibility, "isGrayscaleEnabled").mockRejectedValue(error);
  track();
  await act(async () => {});
  expect(read).toHaveBeenCalledTimes(1);
  expect(logger.warn).not.toHaveBeenCalled();

  await act(async () => debugActions.setFlag(A11Y_FLAGS.logging, true));
  expect(logger.warn).toHaveBeenCalledExactlyOnceWith("initial read failed", { error });
  expect(state().grayscale).toBe(true);
});

it("changes one setting of the other kind of phone at a time", () => {
  accessibilityActions.setBoldText(true);
  accessibilityActions.setInvertColors(true);
  expect(state().ios).toEqual({ ...INITIAL_NATIVE_STATE.ios, boldText: true, invertColors: true });
});
