import { useLingui } from "@lingui/react/macro";
import { NativeTabs } from "expo-router/unstable-native-tabs";
import { playTabSelectionHaptic } from "#/src/design-system/haptics";
import { forgetPress } from "#/src/design-system/stray-presses/presses";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale } from "#/src/platform/window";
import { TABS, type TabNavigatorProps } from "./tabs";
import { useStrayTabPresses } from "./use-stray-tab-presses";
import { useTabLook } from "./use-tab-look";

function onTabPress({ data }: { data: { isPrevented: boolean } }): void {
  if (data.isPrevented) return;
  forgetPress();
  playTabSelectionHaptic();
}

/** The phone's own tab bar. */
export function TabNavigator({ badges }: TabNavigatorProps) {
  const { t } = useLingui();
  const look = useTabLook();
  const { fontFamily, fontSize } = useTheme().tokens.typography.bodyXxsHigh;
  const areStray = useStrayTabPresses();
  const label = { fontFamily, fontSize: fontSize / useFontScale() };

  return (
    <NativeTabs
      tintColor={look.tint}
      backgroundColor={look.bar}
      disableTransparentOnScrollEdge
      labelVisibilityMode="labeled"
      rippleColor="transparent"
      indicatorColor={look.indicator}
      shadowColor={look.divider}
      iconColor={look.icon}
      labelStyle={{
        default: { ...label, color: look.label.default },
        selected: { ...label, color: look.label.selected },
      }}
      screenListeners={{ tabPress: onTabPress }}
    >
      {TABS.map((tab) => (
        <NativeTabs.Trigger
          key={tab.name}
          name={tab.name}
          disabled={areStray}
          contentStyle={{ backgroundColor: look.screens[tab.background] }}
          disableAutomaticContentInsets={tab.disableAutomaticContentInsets}
        >
          <NativeTabs.Trigger.Icon sf={tab.symbol} drawable={tab.drawable} />
          <NativeTabs.Trigger.Label>{t(tab.label)}</NativeTabs.Trigger.Label>
          {badges[tab.name] && <NativeTabs.Trigger.Badge>{badges[tab.name]}</NativeTabs.Trigger.Badge>}
        </NativeTabs.Trigger>
      ))}
    </NativeTabs>
  );
}
