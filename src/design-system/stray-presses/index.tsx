import { type ReactNode, useEffect, useState } from "react";
import { View } from "react-native";
import { GLANCE_MS, screenHasChanged } from "./presses";

export { GLANCE_MS, isPressInDoubt, READ_MS, screenHasChanged } from "./presses";

interface Options {
  isUp?: boolean;
  ms?: number;
  /** Each early press starts the wait anew: for what a finger that goes on tapping must not reach. */
  waitsForRest?: boolean;
}

/**
 * For what may come up under a finger that means something else: it takes presses once it can have been seen. Until then
 * `shield` is to lie over it.
 */
export function useStrayPresses({ isUp = true, ms = GLANCE_MS, waitsForRest = false }: Options = {}): {
  takesPresses: boolean;
  shield: ReactNode;
} {
  const [strays, setStrays] = useState(0);
  const [isSeen, setSeen] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a stray press starts the wait anew
  useEffect(() => {
    if (!isUp || ms === 0) return;
    const timer = setTimeout(() => setSeen(true), ms);
    return () => {
      clearTimeout(timer);
      setSeen(false);
    };
  }, [isUp, ms, strays]);

  const takesPresses = isUp && (ms === 0 || isSeen);
  const catchPress = () => {
    if (waitsForRest) setStrays((count) => count + 1);
    return true;
  };
  const shield = takesPresses ? null : (
    <View testID="stray-presses" className="absolute inset-0" onStartShouldSetResponder={catchPress} />
  );
  return { takesPresses, shield };
}

/** For what covers the screens: a second press at the same place still means what was there before, also once it is gone. */
export function useScreenChange(): void {
  useEffect(() => {
    screenHasChanged();
    return screenHasChanged;
  }, []);
}

/** Lies over a screen or a question that may come up by itself. To be mounted anew for each. */
export function StrayPresses(): ReactNode {
  useScreenChange();
  return useStrayPresses().shield;
}
