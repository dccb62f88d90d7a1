import { useSyncExternalStore } from "react";
import { makeMutable, withDelay, withTiming } from "react-native-reanimated";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners } from "../subscription";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    keyboard: {
      /** A browser has no keyboard of its own on the screen: this opens one, 300 px high unless told otherwise. */
      show(height?: number): void;
      hide(): void;
    };
  }
}

const DURATION = 250;

export const keyboardHeight = makeMutable(0);
export const keyboardProgress = makeMutable(0);

let settledHeight = 0;
export const changes = createListeners<number>();
export const getSettledHeight = () => settledHeight;
export const isKeyboardVisible = () => settledHeight > 0;

const subscribe = (onChange: () => void) => changes.add(onChange).remove;

export const useKeyboardHeight = () => useSyncExternalStore(subscribe, getSettledHeight, getSettledHeight);
export const useKeyboardVisible = () => useSyncExternalStore(subscribe, isKeyboardVisible, isKeyboardVisible);

let panel: HTMLElement | undefined;

/** Drawn where a phone's keyboard would be, to show what it covers. */
function drawPanel(height: number) {
  panel ??= document.body.appendChild(document.createElement("div"));
  panel.setAttribute("aria-hidden", "true");
  panel.style.cssText = `position:fixed;inset:auto 0 0;height:${height}px;background:#b9b5b2;transition:height ${DURATION}ms;z-index:99999`;
}

/** A frame that began before this call has a negative time, which `withTiming` alone extrapolates to a wrong height. */
const glideTo = (value: number) => withDelay(0, withTiming(value, { duration: DURATION }));

function settle(height: number) {
  keyboardHeight.value = glideTo(height);
  keyboardProgress.value = glideTo(height > 0 ? 1 : 0);
  if (typeof document !== "undefined" && (panel || height > 0)) drawPanel(height);
  if (height === settledHeight) return;
  settledHeight = height;
  changes.emit(height);
}

export function dismissKeyboard(): void {
  const focused = globalThis.document?.activeElement;
  if (focused instanceof HTMLElement && focused.matches("input, textarea")) focused.blur();
  settle(0);
}

if (HAS_PHONE_CONTROLS) {
  exposeControls("keyboard", { show: (height = 300) => settle(height), hide: () => settle(0) });
}
