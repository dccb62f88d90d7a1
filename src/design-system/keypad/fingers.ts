import type { NativeTouchEvent, View, ViewProps } from "react-native";
import { isUnder } from "./is-under";

/**
 * React Native gives a press to the first finger alone, and Android tells the view under it of all others. So once a
 * second one is down the keypad takes over from its keys: each is entered when its finger lifts, or when the next one
 * comes down, as whoever types with two thumbs means them in this order.
 */
export function createFingers() {
  const keys = new Map<View, () => void>();
  /** As it came down, as long as it is the only one and hasn't entered anything. */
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
    /** Tells what a key enters, for as long as it is there. */
    add(key: View, enter: () => void): () => void {
      keys.set(key, enter);
      return () => void keys.delete(key);
    },
    /** The first finger has held its key for so long that something else was entered. */
    finishFirst(): void {
      first = undefined;
    },
  };
}
