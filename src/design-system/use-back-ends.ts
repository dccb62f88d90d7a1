import { useFocusEffect } from "expo-router";
import { useCallback } from "react";
import { onHardwareBack } from "#/src/platform/hardware-back";

/** While `isUnderWay`, the phone's back key calls `end` instead of leaving the screen, for instance to end a search. */
export function useBackEnds(isUnderWay: boolean, end: () => void): void {
  useFocusEffect(
    useCallback(() => {
      if (!isUnderWay) return;
      const subscription = onHardwareBack(() => {
        end();
        return true;
      });
      return () => subscription.remove();
    }, [isUnderWay, end]),
  );
}
