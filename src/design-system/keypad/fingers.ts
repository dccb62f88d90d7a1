import type { NativeTouchEvent, View, ViewProps } from "react-native";
import { isUnder } from "./is-under";

/** A finger that has moved further has left its key. */
const REACH = 40;

interface KeyAction {
  run: () => void;
  waitsForLift?: boolean;
}

/**
 * React Native lets only the first finger press a key, and Android reports all other fingers to the view under it. So
 * once a second finger is down, the keypad itself enters the keys, in the order in which they were pressed: each when
 * its finger lifts or the next finger comes down.
 */
export function createFingers() {
  const keys = new Map<View, KeyAction>();
  /** The touch of the first finger, until it lifts, a second one comes down, or its long press enters something. */
  let first: NativeTouchEvent | undefined;
  /** Where each of several fingers came down on a key, until that is entered. */
  const pressed = new Map<string, { key: View; start: NativeTouchEvent }>();

  function press(start: NativeTouchEvent): void {
    const key = [...keys.keys()].find((key) => isUnder(start, key));
    if (key) pressed.set(start.identifier, { key, start });
  }
  function finish({ identifier, pageX, pageY }: NativeTouchEvent): void {
    const { key, start } = pressed.get(identifier) ?? {};
    pressed.delete(identifier);
    if (key && start && Math.hypot(pageX - start.pageX, pageY - start.pageY) < REACH) keys.get(key)?.run();
  }
  function finishEarly(finger: NativeTouchEvent): void {
    const key = pressed.get(finger.identifier)?.key;
    if (key && !keys.get(key)?.waitsForLift) finish(finger);
  }
  const forget = () => pressed.clear();

  const touches: ViewProps = {
    onStartShouldSetResponderCapture({ nativeEvent }) {
      const isAlone = nativeEvent.touches.length === 1;
      if (isAlone) first = nativeEvent;
      return !isAlone;
    },
    onResponderGrant() {
      if (first) press(first);
      first = undefined;
    },
    onResponderStart({ nativeEvent }) {
      nativeEvent.touches.forEach(finishEarly);
      press(nativeEvent);
    },
    onResponderTerminate: forget,
    // Not `onResponderEnd`: the phone takes the first finger that lifts for the last one.
    onTouchEnd({ nativeEvent }) {
      first = undefined;
      Array.from(nativeEvent.changedTouches).forEach(finish);
    },
    onTouchCancel: forget,
  };

  return {
    touches,
    /** Registers a key and what it does; answers the function that removes it again. */
    add(key: View, action: KeyAction): () => void {
      keys.set(key, action);
      return () => void keys.delete(key);
    },
    /** To be called after a long press: a second finger must not enter the first one's key as well. */
    finishFirst(): void {
      first = undefined;
    },
  };
}
