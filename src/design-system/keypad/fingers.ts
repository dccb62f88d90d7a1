import type { NativeTouchEvent, View, ViewProps } from "react-native";
import { isUnder } from "./is-under";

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
  /** The touch of the first finger, until a second one comes down or the first one's long press enters something. */
  let first: NativeTouchEvent | undefined;
  /** The key under each of several fingers, until it is entered. */
  const pressed = new Map<string, View>();

  function press(finger: NativeTouchEvent): void {
    const key = [...keys.keys()].find((key) => isUnder(finger, key));
    if (key) pressed.set(finger.identifier, key);
  }
  /** A finger that has left its key enters nothing. */
  function finish(finger: NativeTouchEvent): void {
    const key = pressed.get(finger.identifier);
    pressed.delete(finger.identifier);
    if (key && isUnder(finger, key)) keys.get(key)?.run();
  }
  function finishEarly(finger: NativeTouchEvent): void {
    const key = pressed.get(finger.identifier);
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
    onTouchEnd: ({ nativeEvent }) => Array.from(nativeEvent.changedTouches).forEach(finish),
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
