import { Tabs } from "expo-router/js-tabs";
import { TabBar } from "./tab-bar";
import { TABS, type TabNavigatorProps } from "./tabs";
import { useTabLook } from "./use-tab-look";

/** The same tabs in a browser, which has no tab bar of its own. */
export function TabNavigator({ badges }: TabNavigatorProps) {
  const { screens } = useTabLook();
  return (
    <Tabs
      backBehavior="history"
      screenOptions={{ headerShown: false }}
      tabBar={(props) => <TabBar {...props} badges={badges} />}
    >
      {TABS.map(({ name, background }) => (
        <Tabs.Screen
          key={name}
          name={name}
          options={{ sceneStyle: { backgroundColor: screens[background] } }}
        />
      ))}
    </Tabs>
  );
}
