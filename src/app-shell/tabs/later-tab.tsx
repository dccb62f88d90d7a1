import { useIsFocused } from "expo-router";
import { type ComponentType, startTransition, useEffect, useState } from "react";

const FIRST_SCREEN_MS = 1500;

/** Only the tab in front is drawn with the first screen; the others follow once it can be read. */
export const laterTab = (Screen: ComponentType) =>
  function LaterTab() {
    const isFocused = useIsFocused();
    const [isDrawn, setIsDrawn] = useState(isFocused);
    if (isFocused && !isDrawn) setIsDrawn(true);
    useEffect(() => {
      if (isDrawn) return;
      const timer = setTimeout(() => startTransition(() => setIsDrawn(true)), FIRST_SCREEN_MS);
      return () => clearTimeout(timer);
    }, [isDrawn]);
    return isDrawn ? <Screen /> : null;
  };
