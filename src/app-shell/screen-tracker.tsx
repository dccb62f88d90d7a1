import { useSegments } from "expo-router";
import { useEffect, useRef } from "react";
import { useAnalytics } from "#/src/analytics/provider";
import { normalizeScreenName } from "./screen-name";

/** Tells the analytics of each new screen. */
export function useScreenTracking(): void {
  // The route's own parts: the address would take phone numbers and call ids along.
  const path = useSegments().join("/");
  const { screen } = useAnalytics();
  const lastSent = useRef<string>(null);

  useEffect(() => {
    const name = normalizeScreenName(path);
    if (name === "root" || name === lastSent.current) return;
    // On its way from one group of screens to another the router passes through some that nobody sees.
    const arrived = setTimeout(() => {
      void screen(name, { previous_screen: lastSent.current });
      lastSent.current = name;
    }, 0);
    return () => clearTimeout(arrived);
  }, [path, screen]);
}

export function ScreenTracker() {
  useScreenTracking();
  return null;
}
