import { GLANCE_MS, useStrayPresses } from "#/src/design-system/stray-presses";
import { useOnboardingTransitionSnapshot } from "./transition";

interface Options {
  isShown?: boolean;
  /** How long the content takes to appear. */
  entranceMs?: number;
  signs?: boolean;
}

/** Ignores a press right after a change of step, since it may be a repeated one that was meant for the step before. */
export function useStepPresses({ isShown = true, entranceMs = 0, signs = false }: Options = {}) {
  const { phase, version } = useOnboardingTransitionSnapshot();
  return useStrayPresses({
    isUp: isShown && phase === "idle",
    ms: Math.max(version > 0 ? GLANCE_MS : 0, entranceMs),
    waitsForRest: signs,
  });
}
