import { useEffect, useState } from "react";
import { View } from "react-native";

const REACTION_MS = 500;

/**
 * Lies over a screen that has just come up, and takes the presses that were meant for what was there before: a second
 * tap on "End call" must neither put the ended call away nor end the one that was on hold. To be mounted anew for each.
 */
export function StrayPresses() {
  const [isNew, setNew] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setNew(false), REACTION_MS);
    return () => clearTimeout(timer);
  }, []);
  return isNew ? <View className="absolute inset-0" /> : null;
}
