import { GLANCE_MS, useStrayPresses } from "#/src/design-system/stray-presses";
import { useOnboardingTransitionSnapshot } from "./transition";

interface Options {
  isShown?: boolean;
  /** For how long what is shown still comes up. */
  entranceMs?: number;
  signs?: boolean;
}

/** A second press means the step before. What a press signs waits until the finger has rested. */
export function useStepPresses({ isShown = true, entranceMs = 0, signs = false }: Options = {}) {
  const { phase, version } = useOnboardingTransitionSnapshot();
  return useStrayPresses({
    isUp: isShown && phase === "idle",
    ms: Math.max(version > 0 ? GLANCE_MS : 0, entranceMs),
    waitsForRest: signs,
  });
}
