import { type ReactNode, useEffect, useState } from "react";
import { View } from "react-native";
import { GLANCE_MS, screenHasChanged } from "./presses";

export { GLANCE_MS, isPressInDoubt, READ_MS, screenHasChanged } from "./presses";

interface Options {
  isUp?: boolean;
  ms?: number;
  /** Each press during the wait starts it anew, so that repeated tapping never gets through. */
  waitsForRest?: boolean;
}

/**
 * For content that may appear just where the user is about to press: it takes presses only after the user has had time
 * to see it. Until then, lay `shield` over it.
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

/** For sheets and other covers: ignores an accidental second press right after the cover has come up or closed. */
export function useScreenChange(): void {
  useEffect(() => {
    screenHasChanged();
    return screenHasChanged;
  }, []);
}

/** Lay it over a screen or question that may come up by itself, with a new `key` for each one. */
export function StrayPresses(): ReactNode {
  useScreenChange();
  return useStrayPresses().shield;
}
