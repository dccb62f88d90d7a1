import type { NativeTouchEvent, View, ViewProps } from "react-native";
import { isUnder } from "./is-under";

/**
 * React Native lets only the first finger press a key, and Android reports all other fingers to the view under it. So
 * once a second finger is down, the keypad itself enters the keys, in the order in which they were pressed: each when
 * its finger lifts or the next finger comes down.
 */
export function createFingers() {
  const keys = new Map<View, () => void>();
  /** The touch of the first finger, until a second one comes down or the first one's long press enters something. */
  let first: NativeTouchEvent | undefined;
  /** The newest finger of several, until it has entered its key. */
  let pressing: { finger: string; key?: View } | undefined;

  function press(finger: NativeTouchEvent): void {
    const key = [...keys.keys()].find((key) => isUnder(finger, key));
    pressing = { finger: finger.identifier, key };
  }
  /** A finger that has left its key enters nothing. */
  function finish(finger: NativeTouchEvent): void {
    if (finger.identifier !== pressing?.finger) return;
    const { key } = pressing;
    pressing = undefined;
    if (key && isUnder(finger, key)) keys.get(key)?.();
  }
  function forget(): void {
    pressing = undefined;
  }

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
      nativeEvent.touches.forEach(finish);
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
    add(key: View, enter: () => void): () => void {
      keys.set(key, enter);
      return () => void keys.delete(key);
    },
    /** To be called after a long press: a second finger must not enter the first one's key as well. */
    finishFirst(): void {
      first = undefined;
    },
  };
}
