import type { Href } from "expo-router";
import { useRouteGroup } from "./routing";

/** "/" names the first screen of either group, and the router takes the one that isn't there. */
export const useHome = (): Href => (useRouteGroup() === "app" ? "/(app)/(tabs)" : "/(onboarding)");
