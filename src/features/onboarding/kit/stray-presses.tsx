import { useEffect, useState } from "react";
import { View } from "react-native";
import { useOnboardingTransitionSnapshot } from "./transition";

/** Sooner nobody has seen what a new step asks. */
const GLANCE_MS = 500;

/**
 * A finger that comes down twice, or goes on tapping, means the step before: what a new one offers takes presses only
 * once it was left alone for a moment. Until then `shield` lies over it.
 */
export function useStrayPresses(isShown = true, entranceMs = 0) {
  const { phase, version } = useOnboardingTransitionSnapshot();
  const isUp = isShown && phase === "idle";
  const restMs = Math.max(version > 0 ? GLANCE_MS : 0, entranceMs);
  const [strays, setStrays] = useState(0);
  const [hasRested, setRested] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each stray press starts the wait anew
  useEffect(() => {
    if (!isUp || restMs === 0) return;
    const timer = setTimeout(() => setRested(true), restMs);
    return () => {
      clearTimeout(timer);
      setRested(false);
    };
  }, [isUp, restMs, strays]);

  const takesPresses = isUp && (restMs === 0 || hasRested);
  const catchPress = () => {
    setStrays((count) => count + 1);
    return true;
  };
  const shield = takesPresses ? null : (
    <View className="absolute inset-0" onStartShouldSetResponder={catchPress} />
  );
  return { takesPresses, shield };
}
