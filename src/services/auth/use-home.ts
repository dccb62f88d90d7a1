import type { Href } from "expo-router";
import { useRouteGroup } from "./routing";

/** The first screen's full address: with "/", the router would take the one in the group that isn't open. */
export const useHome = (): Href => (useRouteGroup() === "app" ? "/(app)/(tabs)" : "/(onboarding)");
