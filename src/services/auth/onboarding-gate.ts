import { storeStorage } from "#/src/foundation/storage/store-storage";

export const ONBOARDING_FLOW_STORAGE_KEY = "mavu.flow.onboarding";

type SnapshotProbe = () => { status: string } | null;

let probeSnapshot: SnapshotProbe | undefined;
let debugRouteIntent = false;

/** The onboarding flow registers how its running snapshot is read; null while the flow isn't on screen. */
export function setOnboardingSnapshotProbe(probe: SnapshotProbe): void {
  probeSnapshot = probe;
}

export function setOnboardingDebugRouteIntent(flag: boolean): void {
  debugRouteIntent = flag;
}

function isOnboardingActive(): boolean {
  const snapshot = probeSnapshot?.() ?? null;
  return snapshot !== null && snapshot.status !== "done";
}

/** A session refresh must not pull the user out of the onboarding screens before their last step. */
export function shouldBlockOnboardingPromotion(): boolean {
  return debugRouteIntent || isOnboardingActive();
}

/** Forgets how far the registration on this device went. */
export const wipeOnboardingFlowState = (): void => storeStorage.remove(ONBOARDING_FLOW_STORAGE_KEY);
