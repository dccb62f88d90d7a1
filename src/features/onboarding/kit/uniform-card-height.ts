/*
 * Collects the rounded height of each card by index as layouts come in, and gives one common
 * height, never below the minimum, once all `count` cards have reported.
 */
import { useState } from "react";
import type { LayoutChangeEvent } from "react-native";

/** Makes all cards of a group as high as the highest. */
export function useUniformCardHeight(count: number, minimumHeight: number) {
  const [heights, setHeights] = useState<Record<number, number>>({});
  const known = Array.from({ length: count }, (_, index) => heights[index]);
  const ready = count > 0 && known.every((height) => height !== undefined);
  return {
    ready,
    uniformHeight: ready ? Math.max(minimumHeight, ...known.map((height) => height ?? 0)) : undefined,
    measure: (index: number) => (event: LayoutChangeEvent) => {
      const height = Math.round(event.nativeEvent.layout.height);
      // Returning the same object for an unchanged height spares a needless state update.
      setHeights((current) => (current[index] === height ? current : { ...current, [index]: height }));
    },
  };
}
