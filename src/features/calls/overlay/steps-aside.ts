import { useGlobalSearchParams, usePathname } from "expo-router";
import { useState } from "react";

/** What a screen after a call may open, with all that lies under it. */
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
  /** Tells the same screen apart when it is opened anew for something else. */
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

/** `isAfterCall`: a screen shows that tells how a call ended, or why there was none. */
export function useStepsAside({ isAfterCall, isLive }: { isAfterCall: boolean; isLive: boolean }): boolean {
  const path = usePathname();
  const params = JSON.stringify(useGlobalSearchParams());
  const [placeBefore, setPlaceBefore] = useState<Place>({ path, params });
  const hasMoved = placeBefore.path !== path || placeBefore.params !== params;
  if (!isAfterCall && hasMoved) setPlaceBefore({ path, params });
  return isAfterCall && shouldStepAside({ isLive, place: { path, params }, placeBefore });
}
