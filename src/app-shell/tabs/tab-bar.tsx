import { useLingui } from "@lingui/react/macro";
import type { Tabs } from "expo-router/js-tabs";
import type { ComponentProps } from "react";
import { Text as PlatformText, Pressable, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { playTabSelectionHaptic } from "#/src/design-system/haptics";
import { TAB_ICON_CODE_POINTS } from "#/src/design-system/icon-glyph-map";
import { Text } from "#/src/design-system/text";
import { TAB_BAR_HEIGHT } from "#/src/foundation/insets";
import { useInsets } from "#/src/platform/window";
import { TABS, type Tab, type TabNavigatorProps } from "./tabs";
import { useTabLook } from "./use-tab-look";

type NavigatorProps = Parameters<NonNullable<ComponentProps<typeof Tabs>["tabBar"]>>[0];

/** Drawn after the phone's own: icon in an indicator, label below, badge at the icon's corner. */
export function TabBar({ state, navigation, badges }: NavigatorProps & TabNavigatorProps) {
  const look = useTabLook();
  const { bottom } = useInsets();
  const current = state.routes[state.index];

  const press = (name: string) => {
    const route = state.routes.find((candidate) => candidate.name === name);
    if (!route) return;
    playTabSelectionHaptic();
    // A press of the current tab reaches the tab's own stack, which goes back to its first screen.
    const event = navigation.emit({ type: "tabPress", target: route.key, canPreventDefault: true });
    if (route !== current && !event.defaultPrevented) navigation.navigate(route.name, route.params);
  };

  return (
    <View
      accessibilityRole="tablist"
      className="flex-row border-t"
      style={{
        height: TAB_BAR_HEIGHT + bottom,
        paddingBottom: bottom,
        backgroundColor: look.bar,
        borderTopColor: look.divider,
      }}
    >
      {TABS.map((tab) => (
        <TabButton
          key={tab.name}
          tab={tab}
          selected={tab.name === current?.name}
          badge={badges[tab.name]}
          onPress={() => press(tab.name)}
        />
      ))}
    </View>
  );
}

interface TabButtonProps {
  tab: Tab;
  selected: boolean;
  badge?: string;
  onPress: () => void;
}

function TabButton({ tab, selected, badge, onPress }: TabButtonProps) {
  const { t } = useLingui();
  const look = useTabLook();
  const state = selected ? "selected" : "default";
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityState={{ selected }}
      aria-selected={selected}
      accessibilityLabel={badge && `${t(tab.label)}, ${badge}`}
      testID={`tab-${tab.name}`}
      className="flex-1 items-center justify-center gap-1 pt-1"
      onPress={onPress}
    >
      <View className="h-8 w-16 items-center justify-center">
        <View
          className={cn(
            "absolute inset-0 rounded-full transition-all duration-200",
            selected ? "scale-x-100 opacity-100" : "scale-x-50 opacity-0",
          )}
          style={{ backgroundColor: look.indicator }}
        />
        <PlatformText
          aria-hidden
          allowFontScaling={false}
          style={{ fontFamily: "MavuIcons", fontSize: 26, lineHeight: 26, color: look.icon[state] }}
        >
          {String.fromCodePoint(TAB_ICON_CODE_POINTS[tab.drawable])}
        </PlatformText>
        {badge && (
          <View className="absolute top-0 left-9 h-4 min-w-4 items-center justify-center rounded-full bg-danger-strong-enabled px-1">
            <Text variant="bodyXxsHigh" allowFontScaling={false} className="text-ondanger-strong">
              {badge}
            </Text>
          </View>
        )}
      </View>
      <Text
        variant="bodyXxsHigh"
        allowFontScaling={false}
        numberOfLines={1}
        style={{ color: look.label[state] }}
      >
        {t(tab.label)}
      </Text>
    </Pressable>
  );
}
