import { useEffect, useState } from "react";
import { GLANCE_MS, onScreenChange, REACH } from "#/src/design-system/stray-presses/presses";
import { TAB_BAR_HEIGHT } from "#/src/foundation/insets";
import { useInsets, useWindowSize } from "#/src/platform/window";

/** Whether a press on the phone's tab bar may be meant for something that has just disappeared from that place. */
export function useStrayTabPresses(): boolean {
  const top = useWindowSize().height - useInsets().bottom - TAB_BAR_HEIGHT;
  const [areStray, setAreStray] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const subscription = onScreenChange((place) => {
      if (!place || place.y + REACH < top) return;
      setAreStray(true);
      clearTimeout(timer);
      timer = setTimeout(() => setAreStray(false), GLANCE_MS);
    });
    return () => {
      subscription.remove();
      clearTimeout(timer);
      setAreStray(false);
    };
  }, [top]);
  return areStray;
}
