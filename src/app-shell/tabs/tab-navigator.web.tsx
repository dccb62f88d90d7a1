import { Tabs } from "expo-router/js-tabs";
import { useInsets } from "#/src/platform/window";
import { TAB_BAR_HEIGHT, TabBar } from "./tab-bar";
import { TABS, type TabNavigatorProps } from "./tabs";
import { useTabLook } from "./use-tab-look";

/** The same tabs in a browser, which has no tab bar of its own. */
export function TabNavigator({ badges }: TabNavigatorProps) {
  const { screens } = useTabLook();
  const { bottom } = useInsets();
  return (
    <Tabs
      backBehavior="history"
      screenOptions={{ headerShown: false }}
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
