import { useEffect, useRef, useSyncExternalStore } from "react";
import { View } from "react-native";
import { createListeners } from "../subscription";
import type { CoveredScreens as CoveredScreensType, UseCover } from "./contract";

const changes = createListeners();
let covers = 0;

function count(step: 1 | -1) {
  covers += step;
  changes.emit();
}

export const useCover: UseCover = (isCovering = true) => {
  useEffect(() => {
    if (!isCovering) return;
    count(1);
    return () => count(-1);
  }, [isCovering]);
  return useRef<View>(null);
};

const subscribe = (onChange: () => void) => changes.add(onChange).remove;
const isCovered = () => covers > 0;

export const CoveredScreens: CoveredScreensType = ({ children }) => (
  <View className="flex-1" aria-hidden={useSyncExternalStore(subscribe, isCovered)}>
    {children}
  </View>
);
