import { type ReactNode, useEffect, useRef, useState } from "react";
import { View } from "react-native";
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";
import { useOnboardingShakeErrorTextDebugValue } from "./debug-values";
import {
  OnboardingFieldError,
  type OnboardingFieldErrorAction,
  type OnboardingFieldErrorLayout,
} from "./field-error";
import { playOnboardingError } from "./haptics";

const SHAKE_OFFSETS = [-8, 8, -6, 4, 0];
const SHAKE_LEG = { duration: 42, easing: Easing.out(Easing.cubic) };

export interface OnboardingFieldFeedbackProps {
  children?: ReactNode;
  error?: string | null;
  /** If given, even as null, it decides instead of `error` when the feedback plays. */
  feedbackError?: string | null;
  /** A new number plays the feedback again for an unchanged error. */
  replayKey?: number;
  haptic?: boolean;
  shake?: boolean;
  /** Whether the error's text shakes. If not, the field does. */
  shakeErrorText?: boolean;
  errorLayout?: OnboardingFieldErrorLayout;
  /** An overlaid error takes no room, so nothing below the field moves. */
  errorPlacement?: "inline" | "overlay";
  errorAction?: OnboardingFieldErrorAction;
  className?: string;
  testID?: string;
  errorClassName?: string;
  errorTestID?: string;
}

/** A field with its error below. A new error vibrates and shakes. */
export function OnboardingFieldFeedback({
  children,
  error,
  feedbackError = error,
  replayKey = 0,
  haptic = true,
  shake = true,
  shakeErrorText: shakeErrorTextGiven,
  errorLayout,
  errorPlacement = "inline",
  errorAction,
  className,
  testID,
  errorClassName,
  errorTestID,
}: OnboardingFieldFeedbackProps) {
  const shakeErrorTextSetting = useOnboardingShakeErrorTextDebugValue();
  const shakeErrorText = shakeErrorTextGiven ?? shakeErrorTextSetting;
  const reducedMotion = useReducedMotion();
  const offset = useSharedValue(0);

  const trigger = feedbackError ? `${replayKey}:${feedbackError}` : null;
  const played = useRef(trigger);
  useEffect(() => {
    if (trigger === played.current) return;
    played.current = trigger;
    if (trigger === null) {
      offset.set(0);
      return;
    }
    if (haptic) playOnboardingError();
    if (!shake || reducedMotion) return;
    offset.set(0);
    offset.set(withSequence(...SHAKE_OFFSETS.map((x) => withTiming(x, SHAKE_LEG))));
  }, [trigger, haptic, shake, reducedMotion, offset]);

  const shaken = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));

  const field = (
    <Animated.View testID={testID} className={className} style={shakeErrorText ? undefined : shaken}>
      {children}
    </Animated.View>
  );
  const row = error ? (
    <Animated.View
      testID={errorTestID && `${errorTestID}.feedback`}
      className={errorPlacement === "overlay" ? "absolute inset-x-0 top-full mt-2" : undefined}
      style={shakeErrorText ? shaken : undefined}
    >
      <OnboardingFieldError
        error={error}
        layout={errorLayout}
        action={errorAction}
        className={errorClassName}
        testID={errorTestID}
      />
    </Animated.View>
  ) : null;

  if (errorPlacement === "inline") {
    return (
      <>
        {field}
        {row}
      </>
    );
  }
  return (
    <View>
      {field}
      {row}
    </View>
  );
}

/** Lets a step play the feedback again if a second try gives the same error. */
export function useOnboardingErrorReplay(): { replayKey: number; replayErrorFeedback: () => void } {
  const [replayKey, setReplayKey] = useState(0);
  return { replayKey, replayErrorFeedback: () => setReplayKey((key) => key + 1) };
}
