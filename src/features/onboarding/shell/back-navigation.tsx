import { useIsFocused, useNavigation, useRouter, useSegments } from "expo-router";
import { useEffect, useEffectEvent } from "react";
import { holdBrowserBack, onHardwareBack } from "#/src/platform/hardware-back";
import { isProgrammaticRemoval } from "../flow/back-coordinator";
import { useBackNavigationLocked, useBackOverride, useOnboardingTransitionPhase } from "../kit";
import { useController, useMeta } from "../machine/flow";

/** The country picker is a screen over the phone step. Going back closes it, and leaves the step as it is. */
export const useIsCountryPickerOpen = (): boolean => useSegments().at(-1) === "country-picker";

/** Goes back one step. Used by the top bar's button, the edge gesture, the back key and the browser. */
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

/** Makes the back key go back one step, as well as any action of the user that would close the whole registration. */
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
    // A screen that is open over the registration handles the key itself.
    if (!isFocused) return;
    const key = onHardwareBack(() => {
      onBack();
      return true;
    });
    return () => key.remove();
  }, [isFocused]);

  // On the welcome screen, the browser's Back still leaves the page. After it, the hold stays, also while another screen
  // is open over the registration: a new hold would mistake the router's return from there for the user going back.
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
