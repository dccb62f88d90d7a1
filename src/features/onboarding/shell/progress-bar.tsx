/*
 * Draws the registration's phases as a row of equally wide bars. Phase and part are added up to
 * one number, from which each bar subtracts its own index to find how far it is filled. The fill
 * is a full-size view scaled from its left edge, so an update animates a transform and causes no
 * new layout.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { useReducedMotion } from "#/src/platform/window";

const EASE_OUT_CUBIC = cubicBezier(1 / 3, 1, 2 / 3, 1);
const FILL_MS = 180;

/**
 * The upper limit is applied last and wins if the limits cross: `clamp(1, 1, 0)` is 0.
 */
const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

interface ProgressBarProps {
  totalPhases?: number;
  /** The first phase is 0. */
  currentPhase: number;
  /** 0 to 1, within the current phase. */
  phaseProgress: number;
  accessibilityText?: string;
  className?: string;
  testID?: string;
}

/** One bar for each phase of the registration. Those before the current phase are full. */
export function ProgressBar({
  totalPhases = 4,
  currentPhase,
  phaseProgress,
  accessibilityText,
  className,
  testID,
}: ProgressBarProps) {
  const { t } = useLingui();
  // With reduced motion the fill jumps to its new width.
  const duration = useReducedMotion() ? 0 : FILL_MS;
  // Phase 1 at 0.5 gives 1.5, so four bars are filled 1, 0.5, 0 and 0. The clamp keeps a part
  // above 1 from running into the next bar.
  const progress = currentPhase + clamp(phaseProgress, 0, 1);

  return (
    <View
      role="progressbar"
      aria-label={t`Registration progress`}
      aria-live="polite"
      aria-valuemin={1}
      aria-valuemax={totalPhases}
      aria-valuenow={clamp(currentPhase + 1, 1, totalPhases)}
      aria-valuetext={accessibilityText}
      className={cn("h-[3px] w-full flex-row gap-1.5", className)}
      testID={testID}
    >
      {Array.from({ length: totalPhases }, (_, phase) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a phase is known by its place
          key={phase}
          className="h-full flex-1 overflow-hidden rounded-[2px] bg-neutral-weakest"
        >
          <Animated.View
            className="size-full bg-secondary-strong-enabled"
            style={{
              transform: [{ scaleX: clamp(progress - phase, 0, 1) }],
              transformOrigin: "left",
              transitionProperty: "transform",
              transitionDuration: duration,
              transitionTimingFunction: EASE_OUT_CUBIC,
            }}
            testID={phase === currentPhase ? (testID ? `${testID}-fill` : "progress-bar-fill") : undefined}
          />
        </View>
      ))}
    </View>
  );
}
