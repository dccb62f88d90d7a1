import { useFocusEffect } from "expo-router";
import { useCallback } from "react";
import { onHardwareBack } from "#/src/platform/hardware-back";

/** The phone's back key ends what a screen is in the middle of, as its editing or a search, before it leaves the screen. */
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
