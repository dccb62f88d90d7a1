import { useIsFocused, useNavigation, useRouter, useSegments } from "expo-router";
import { useEffect, useEffectEvent } from "react";
import { holdBrowserBack, onHardwareBack } from "#/src/platform/hardware-back";
import { isProgrammaticRemoval } from "../flow/back-coordinator";
import { useBackNavigationLocked, useBackOverride, useOnboardingTransitionPhase } from "../kit";
import { useController, useMeta } from "../machine/flow";

/** The country picker lies over the phone step and has a way back of its own. */
export const useIsCountryPickerOpen = (): boolean => useSegments().at(-1) === "country-picker";

/** The one way back of a registration, whichever of its four paths asks for it. */
export function useOnboardingBackAction() {
  const controller = useController();
  const override = useBackOverride();
  const locked = useBackNavigationLocked();
  const isNavigating = useOnboardingTransitionPhase() === "navigating";
  const hasWayBack = override !== undefined || controller.can({ type: "BACK" });

  return {
    hasWayBack,
    canGoBack: hasWayBack && !locked,
    goBack: () => {
      if (locked || isNavigating || !hasWayBack) return;
      if (override) override();
      else controller.onBack();
    },
  };
}

/** Turns the hardware key, and whatever would pop the whole registration, into one step back. */
function useOnboardingBack(): void {
  const { goBack } = useOnboardingBackAction();
  const isCountryPickerOpen = useIsCountryPickerOpen();
  const isFocused = useIsFocused();
  const navigation = useNavigation();
  const router = useRouter();

  const onBack = useEffectEvent(() => {
    if (isCountryPickerOpen) router.back();
    else goBack();
  });

  useEffect(() => {
    // What lies over the registration has the key to itself.
    if (!isFocused) return;
    const key = onHardwareBack(() => {
      onBack();
      return true;
    });
    return () => key.remove();
  }, [isFocused]);

  // Who hasn't begun may still leave the page. What lies over the registration for a while goes away above the hold: a new
  // one would take the router's way back from there for the user's.
  const hasBegun = useMeta().screen !== "WelcomeScreen";
  useEffect(() => {
    if (!hasBegun) return;
    const hold = holdBrowserBack();
    return () => hold.remove();
  }, [hasBegun]);

  useEffect(
    () =>
      navigation.addListener("beforeRemove", (event) => {
        if (isProgrammaticRemoval(event.data.action)) return;
        event.preventDefault();
        onBack();
      }),
    [navigation],
  );
}

export function OnboardingBackCoordinator() {
  useOnboardingBack();
  return null;
}
