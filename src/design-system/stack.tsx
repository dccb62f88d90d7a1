import { type NativeStackNavigationOptions, Stack as PhoneStack } from "expo-router";
import type { ComponentProps } from "react";
import { drawnSheet, FormSheet, type ScreenLayoutProps } from "./form-sheet";

/**
 * The options of a screen that comes up as a bottom sheet over the one before. The phone's own sheets can always be
 * swiped away or closed by a touch beside them, so the app draws those that can't.
 */
export const formSheet = (options: NativeStackNavigationOptions): NativeStackNavigationOptions =>
  options.gestureEnabled === false
    ? { ...drawnSheet(options), animation: "fade" }
    : { presentation: "formSheet", headerShown: false, ...options };

const ScreenLayout = (props: ScreenLayoutProps) =>
  props.options.sheet ? <FormSheet {...props} /> : props.children;

export const Stack = Object.assign(
  (props: ComponentProps<typeof PhoneStack>) => (
    <PhoneStack screenLayout={(layout) => <ScreenLayout {...layout} />} {...props} />
  ),
  { Screen: PhoneStack.Screen, Protected: PhoneStack.Protected },
);
