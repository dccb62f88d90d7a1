import { useNavigationContainerRef } from "expo-router";
import { useEffect } from "react";
import { View } from "react-native";
import { GestureHandlerRootView } from "react-native-gesture-handler";
import { ReducedMotionConfig, ReduceMotion } from "react-native-reanimated";
import { initialWindowMetrics, SafeAreaProvider } from "react-native-safe-area-context";
import { useAppFonts } from "#/src/design-system/fonts";
import { screenHasChanged } from "#/src/design-system/stray-presses";
import { pressGuard } from "#/src/design-system/stray-presses/press-guard";
import { logger } from "#/src/foundation/logger";
import { useReducedMotion } from "#/src/platform/window";
import { currentRouteRef } from "#/src/services/notifications/route-notification";
import { navigationIntegration, Sentry } from "./crash-reporting";
import { Providers } from "./providers";
import { RootNavigator } from "./root-navigator";

/** Keeps the logs, the notifications and the guard against stray presses informed of the screen that the user sees. */
function useCurrentRoute(): void {
  const container = useNavigationContainerRef();
  useEffect(() => {
    navigationIntegration.registerNavigationContainer(container);
    let shown: string | undefined;
    return container.addListener("state", () => {
      const { name, key } = (container.getCurrentRoute() ?? {}) as { name?: string; key?: string };
      if (!name) return;
      if (key !== shown) screenHasChanged();
      shown = key;
      logger.setContext({ screen: name });
      currentRouteRef.current = name;
    });
  }, [container]);
}

/** `ReduceMotion.System` would be the phone's setting as the app started. */
const MotionSetting = () => (
  <ReducedMotionConfig mode={useReducedMotion() ? ReduceMotion.Always : ReduceMotion.Never} />
);

function Root() {
  useCurrentRoute();
  // Icons are glyphs of a font: the splash stays until they can be drawn.
  if (!useAppFonts()) return null;
  return (
    <GestureHandlerRootView {...pressGuard} style={{ flex: 1 }}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <MotionSetting />
        <Providers>
          <View role="main" style={{ flex: 1 }}>
            <RootNavigator />
          </View>
        </Providers>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

export const RootLayout = Sentry.wrap(Root);
