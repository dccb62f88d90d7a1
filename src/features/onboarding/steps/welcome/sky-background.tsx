import { type ReactNode, useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "#/src/design-system/theme";
import { useWindowSize } from "#/src/platform/window";
import { SkyCaptions } from "./sky-captions";
import { SKY_COLORS } from "./sky-colors";
import { SkyLandscape } from "./sky-landscape";

const SKY_RUNNING_TIME_MS = 16_016;

/** On lower screens, there is no room for the houses and their captions between the texts and the button. */
const LOW_SCREEN_HEIGHT = 780;

interface SkyBackgroundProps {
  children?: ReactNode;
  /** Called once, when the animation has ended. */
  onVideoEnd?: () => void;
}

export function SkyBackground({ children, onVideoEnd }: SkyBackgroundProps) {
  const colors = SKY_COLORS[useTheme().colorScheme];
  const isLow = useWindowSize().height < LOW_SCREEN_HEIGHT;
  const horizon = isLow ? 0.7 : 0.62;
  const end = useEffectEvent(() => onVideoEnd?.());
  useEffect(() => {
    const timer = setTimeout(end, SKY_RUNNING_TIME_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View className="flex-1 overflow-hidden bg-beige-strong">
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={StyleSheet.absoluteFill}>
        <SkyLandscape
          colors={colors}
          horizon={horizon}
          isInhabited={!isLow}
          testID="onboarding.welcome.sky-fallback"
        />
        {isLow ? null : (
          <SkyCaptions color={colors.words} horizon={horizon} testID="onboarding.welcome.sky-animation" />
        )}
      </View>
      {children}
    </View>
  );
}
