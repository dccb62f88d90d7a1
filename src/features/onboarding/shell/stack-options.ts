import type { NativeStackNavigationOptions } from "expo-router";
import { ONBOARDING_STACK_ANIMATION_DURATION_MS } from "../kit";

/** Without the stack's own back gesture, since only the flow decides when the user may go back. */
export const ONBOARDING_STACK_BASE_OPTIONS: NativeStackNavigationOptions = {
  headerShown: false,
  animation: "fade",
  animationDuration: ONBOARDING_STACK_ANIMATION_DURATION_MS,
  animationTypeForReplace: "push",
  gestureEnabled: false,
};

export const ONBOARDING_COUNTRY_PICKER_OPTIONS: NativeStackNavigationOptions = {
  presentation: "modal",
  animation: "slide_from_bottom",
};
