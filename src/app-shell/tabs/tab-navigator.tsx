import { useLingui } from "@lingui/react/macro";
import { NativeTabs } from "expo-router/unstable-native-tabs";
import { playTabSelectionHaptic } from "#/src/design-system/haptics";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale } from "#/src/platform/window";
import { TABS, type TabNavigatorProps } from "./tabs";
import { useTabLook } from "./use-tab-look";

/** The phone's own tab bar. */
export function TabNavigator({ badges }: TabNavigatorProps) {
  const { t } = useLingui();
  const look = useTabLook();
  const { fontFamily, fontSize } = useTheme().tokens.typography.bodyXxsHigh;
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
      screenListeners={{ tabPress: playTabSelectionHaptic }}
    >
      {TABS.map((tab) => (
        <NativeTabs.Trigger
          key={tab.name}
          name={tab.name}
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
