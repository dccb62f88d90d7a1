import { useIsFocused } from "expo-router";
import { type ComponentType, startTransition, useEffect, useState } from "react";

/** The first screen needn't wait for the other tabs: they are drawn after it, or as soon as one is opened. */
export const laterTab = (Screen: ComponentType) =>
  function LaterTab() {
    const isFocused = useIsFocused();
    const [isDrawn, setIsDrawn] = useState(isFocused);
    if (isFocused && !isDrawn) setIsDrawn(true);
    useEffect(() => startTransition(() => setIsDrawn(true)), []);
    return isDrawn ? <Screen /> : null;
  };
