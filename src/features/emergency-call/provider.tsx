/*
 * Runs the emergency location controller once per provider and shares its result through context,
 * so the title, body and buttons below it work on the same state. The request is optional.
 */
import { createContext, type ReactNode, use } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import {
  type E911EmergencyLocation,
  type EmergencyCallRequest,
  useE911EmergencyLocationController,
} from "./use-e911-emergency-location-controller";

const E911EmergencyLocationContext = createContext<E911EmergencyLocation | null>(null);

export function E911EmergencyLocationProvider({
  children,
  ...request
}: Partial<EmergencyCallRequest> & { children: ReactNode }) {
  const emergencyLocation = useE911EmergencyLocationController(request);
  return <E911EmergencyLocationContext value={emergencyLocation}>{children}</E911EmergencyLocationContext>;
}

/**
 * Throws outside a provider, so callers get a value that is never null.
 */
export function useE911EmergencyLocation(): E911EmergencyLocation {
  const emergencyLocation = use(E911EmergencyLocationContext);
  if (!emergencyLocation) throw new ProviderMissingError("E911EmergencyLocationProvider");
  return emergencyLocation;
}
