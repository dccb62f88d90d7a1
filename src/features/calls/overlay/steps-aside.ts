import { useGlobalSearchParams, usePathname } from "expo-router";
import { useState } from "react";

/** The routes that the screen of an ended or failed call may open, each with all routes below it. */
const ROUTES_OF_CALL_SCREENS = [
  "/compliance",
  "/consent",
  "/emergency-location",
  "/microphone-permission",
  "/profile-email",
  "/profile-name",
  "/support",
  "/webview",
];

interface Place {
  path: string;
  /** Shows that the same screen was opened again for something else. */
  params: string;
}

/**
 * Whether the call overlay makes room for the route on top, which its own screen has opened. A route that was there
 * before doesn't count, and nothing ever covers a live call.
 */
export function shouldStepAside({
  isLive,
  place,
  placeBefore,
}: {
  isLive: boolean;
  place: Place;
  placeBefore: Place;
}): boolean {
  const isNew = place.path !== placeBefore.path || place.params !== placeBefore.params;
  const isOwn = ROUTES_OF_CALL_SCREENS.some(
    (route) => place.path === route || place.path.startsWith(`${route}/`),
  );
  return !isLive && isNew && isOwn;
}

/** `isAfterCall`: the screen of an ended or failed call is shown. */
export function useStepsAside({ isAfterCall, isLive }: { isAfterCall: boolean; isLive: boolean }): boolean {
  const path = usePathname();
  const params = JSON.stringify(useGlobalSearchParams());
  const [placeBefore, setPlaceBefore] = useState<Place>({ path, params });
  const hasMoved = placeBefore.path !== path || placeBefore.params !== params;
  if (!isAfterCall && hasMoved) setPlaceBefore({ path, params });
  return isAfterCall && shouldStepAside({ isLive, place: { path, params }, placeBefore });
}
