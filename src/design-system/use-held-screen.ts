import { useNavigation } from "expo-router";
import { usePreventRemove } from "expo-router/react-navigation";
import { useEffect } from "react";
import { holdBrowserBack } from "#/src/platform/hardware-back";

/**
 * Keeps the user on the screen while its request is on its way: leaving would look as if it cancelled the request.
 * Once `isAnswered` is true the app may leave, even before the screen is rendered without `isHeld`.
 */
export function useHeldScreen(isHeld: boolean, isAnswered: () => boolean): void {
  const navigation = useNavigation();
  usePreventRemove(isHeld, ({ data: { action } }) => {
    if (isAnswered()) navigation.dispatch(action);
  });
}

/** The same for the Back button of a browser, for a screen that the app itself doesn't leave by going back. */
export function useHeldBrowserBack(isHeld: boolean): void {
  useEffect(() => {
    if (!isHeld) return;
    const hold = holdBrowserBack();
    return () => hold.remove();
  }, [isHeld]);
}
