import type { ReactNode } from "react";
import { Modal } from "react-native";
import { GestureHandlerRootView } from "react-native-gesture-handler";
import { useIsBehindFrontLayer } from "./front-layer";
import { useScreenChange } from "./stray-presses";
import { MavuThemeProvider, useTheme } from "./theme";
import { Toaster } from "./toast";

export interface OverlayWindowProps {
  onBackPress: () => void;
  children?: ReactNode;
}

/** A window over the whole app. Its content stays part of the React tree that renders it. */
export function OverlayWindow({ onBackPress, children }: OverlayWindowProps) {
  const { colorScheme } = useTheme();
  useScreenChange();
  return (
    <Modal
      visible={!useIsBehindFrontLayer()}
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onBackPress}
    >
      <GestureHandlerRootView style={{ flex: 1 }}>
        <MavuThemeProvider preference={colorScheme}>{children}</MavuThemeProvider>
      </GestureHandlerRootView>
    </Modal>
  );
}

/** The phone orders its windows itself. */
export const OverlayWindowLayer = () => null;

/** Toasts lie in the app's own window, below this one, which shows them again in the same place. */
export const OverlayWindowToaster = Toaster;
