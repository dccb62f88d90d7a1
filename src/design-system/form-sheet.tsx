/*
 * Shows a screen inside a sheet drawn by the app instead of the system. `drawnSheet` turns the
 * options of a native sheet into those of a transparent modal and keeps the originals under
 * `sheet`. `FormSheet`, the layout around such a screen, reads them back and translates them into
 * the props of `ModalBottomSheet`. Dismissing the sheet goes back in the navigation.
 */
import type { NativeStackNavigationOptions } from "expo-router";
import type { ReactElement } from "react";
import { StyleSheet, View } from "react-native";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { ModalBottomSheet } from "./modal-bottom-sheet";
import { getSheetLift, SheetWindow } from "./sheet-window";

/** A screen with the option `sheet` is shown in a sheet that the app draws. */
export type ScreenOptions = NativeStackNavigationOptions & { sheet?: NativeStackNavigationOptions };

/**
 * The screen itself must let the one beneath show through; only the sheet has a colour.
 */
const TRANSPARENT = { backgroundColor: "transparent" };

export const drawnSheet = (options: NativeStackNavigationOptions): ScreenOptions => ({
  presentation: "transparentModal",
  headerShown: false,
  title: options.title,
  contentStyle: TRANSPARENT,
  sheet: options,
});

const Grabber = (
  <View className="pointer-events-none absolute top-2 z-10 h-1 w-8 self-center rounded-full bg-border-neutral-stronger" />
);

export interface ScreenLayoutProps {
  children: ReactElement;
  options: ScreenOptions;
  navigation: { goBack(): void };
}

export function FormSheet({ children, options, navigation }: ScreenLayoutProps) {
  const { height } = useWindowSize();
  // Height left above the keyboard lift and below the top inset; it caps sheets with detents. Only
  // the largest detent counts: with a window of 800, detents 0.5 and 0.9 and a room of 700, 0.9 *
  // 800 = 720 is cut to 700.
  const room = height - getSheetLift(useKeyboardHeight()) - useInsets().top;
  // Options set on the screen later win over those kept in `sheet`. `contentStyle` is the
  // exception: at the top level it is the transparent one from `drawnSheet`, so the sheet's colour
  // has to come from the original.
  const {
    contentStyle,
    gestureEnabled = true,
    sheetAllowedDetents: detents = "fitToContents",
    sheetCornerRadius,
    sheetGrabberVisible = false,
  } = { ...options.sheet, ...options, contentStyle: options.sheet?.contentStyle };
  return (
    <ModalBottomSheet
      window={SheetWindow}
      containerColor={StyleSheet.flatten(contentStyle)?.backgroundColor as string | undefined}
      contentHeight={detents === "fitToContents" ? undefined : Math.min(Math.max(...detents) * height, room)}
      dismissOnOutsidePress={gestureEnabled}
      dragHandle={sheetGrabberVisible ? Grabber : false}
      gesturesEnabled={gestureEnabled}
      skipPartiallyExpanded
      topCornerRadius={sheetCornerRadius}
      accessibilityLabel={options.title}
      onDismissRequest={navigation.goBack}
    >
      {children}
    </ModalBottomSheet>
  );
}
