import { useNavigationContainerRef } from "expo-router";
import { useEffect } from "react";
import { View } from "react-native";
import { GestureHandlerRootView } from "react-native-gesture-handler";
import { ReducedMotionConfig, ReduceMotion } from "react-native-reanimated";
import { initialWindowMetrics, SafeAreaProvider } from "react-native-safe-area-context";
import { useAppFonts } from "#/src/design-system/fonts";
import { logger } from "#/src/foundation/logger";
import { currentRouteRef } from "#/src/services/notifications/route-notification";
import { navigationIntegration, Sentry } from "./crash-reporting";
import { Providers } from "./providers";
import { RootNavigator } from "./root-navigator";

/** Keeps the logs and the notifications informed of the screen that the user sees. */
function useCurrentRoute(): void {
  const container = useNavigationContainerRef();
  useEffect(() => {
    navigationIntegration.registerNavigationContainer(container);
    return container.addListener("state", () => {
      const { name } = (container.getCurrentRoute() ?? {}) as { name?: string };
      if (!name) return;
      logger.setContext({ screen: name });
      currentRouteRef.current = name;
    });
  }, [container]);
}

function Root() {
  useCurrentRoute();
  // Icons are glyphs of a font: the splash stays until they can be drawn.
  if (!useAppFonts()) return null;
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <ReducedMotionConfig mode={ReduceMotion.System} />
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
