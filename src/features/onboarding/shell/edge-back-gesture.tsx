/*
 * Lays a narrow strip over the left edge and turns a swipe to the right into the shared back
 * action. The pan recogniser first decides whether a touch is a horizontal swipe, and at its end
 * the distance, drift and speed are checked once more. The strip is there only while the step's
 * meta and the back action allow it.
 */
import { View } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import { scheduleOnRN } from "react-native-worklets";
import { useMeta } from "../machine/flow";
import type { OnboardingStateMeta } from "../machine/steps";
import { useOnboardingBackAction } from "./back-navigation";

/** Lengths in px, speeds in px per second. */
const ACTIVATION_TRAVEL = 12;
const MAX_VERTICAL_TRAVEL = 48;
const EDGE_BACK_MIN_TRANSLATION_X = 56;
const EDGE_BACK_MIN_VELOCITY_TRANSLATION_X = 18;
const EDGE_BACK_MIN_VELOCITY_X = 650;
const EDGE_BACK_MAX_VERTICAL_DRIFT = 48;

interface PanRelease {
  translationX: number;
  translationY: number;
  velocityX: number;
}

/** Whether a swipe goes back: it has to be long, or short and fast. */
export function shouldTriggerOnboardingEdgeBackGesture({
  translationX,
  translationY,
  velocityX,
}: PanRelease): boolean {
  "worklet";
  // The drift is checked again at release, since the recogniser's vertical limit applies only
  // until the pan has become active.
  if (translationX <= 0 || Math.abs(translationY) > EDGE_BACK_MAX_VERTICAL_DRIFT) return false;
  // A swipe of 60 px passes at any speed, one of 20 px only from 650 px per second, and one of 10
  // px never.
  return (
    translationX >= EDGE_BACK_MIN_TRANSLATION_X ||
    (translationX >= EDGE_BACK_MIN_VELOCITY_TRANSLATION_X && velocityX >= EDGE_BACK_MIN_VELOCITY_X)
  );
}

/**
 * `meta` is partial: a step that lacks either field gets no strip.
 */
const shouldEnableOnboardingEdgeBackGesture = (
  meta: Partial<OnboardingStateMeta>,
  canGoBack = true,
): boolean => canGoBack && meta.chrome === "visible" && meta.exitGesture === "swipe";

/** A strip along the left edge from which a swipe goes one step back. */
export function OnboardingEdgeBackGesture() {
  const { canGoBack, goBack } = useOnboardingBackAction();
  if (!shouldEnableOnboardingEdgeBackGesture(useMeta(), canGoBack)) return null;

  const pan = Gesture.Pan()
    .activeOffsetX(ACTIVATION_TRAVEL)
    .failOffsetY([-MAX_VERTICAL_TRAVEL, MAX_VERTICAL_TRAVEL])
    .onEnd((release) => {
      "worklet";
      // This callback runs as a worklet on the UI thread, so `goBack` has to be scheduled on the
      // JS thread instead of being called directly.
      if (shouldTriggerOnboardingEdgeBackGesture(release)) scheduleOnRN(goBack);
    });

  return (
    <GestureDetector gesture={pan}>
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        testID="onboarding.edge-back-gesture"
        className="absolute inset-y-0 left-0 z-10 w-8"
      />
    </GestureDetector>
  );
}
