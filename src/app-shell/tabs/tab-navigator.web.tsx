import { useIsFocused } from "expo-router";
import { Tabs } from "expo-router/js-tabs";
import type { ReactElement } from "react";
import { FadingView } from "#/src/design-system/fading-view";
import { TAB_BAR_HEIGHT } from "#/src/foundation/insets";
import { useInsets } from "#/src/platform/window";
import { TabBar } from "./tab-bar";
import { TABS, type TabNavigatorProps } from "./tabs";
import { useTabLook } from "./use-tab-look";

/** A tab that was left stays in the page, where no key may press its buttons. */
const TabScreen = ({ children }: { children: ReactElement }) => (
  <FadingView hidden={!useIsFocused()} className="flex-1">
    {children}
  </FadingView>
);

/** The same tabs in a browser, which has no tab bar of its own. */
export function TabNavigator({ badges }: TabNavigatorProps) {
  const { screens } = useTabLook();
  const { bottom } = useInsets();
  return (
    <Tabs
      backBehavior="history"
      screenOptions={{ headerShown: false }}
      screenLayout={({ children }) => <TabScreen>{children}</TabScreen>}
      tabBar={(props) => <TabBar {...props} badges={badges} />}
    >
      {TABS.map(({ name, background, disableAutomaticContentInsets }) => (
        <Tabs.Screen
          key={name}
          name={name}
          options={{
            sceneStyle: {
              backgroundColor: screens[background],
              // On the phone such a screen reaches down to the window's edge, behind the tab bar.
              marginBottom: disableAutomaticContentInsets ? -(TAB_BAR_HEIGHT + bottom) : 0,
            },
          }}
        />
      ))}
    </Tabs>
  );
}
