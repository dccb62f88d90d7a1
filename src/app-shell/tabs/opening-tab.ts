import { useNavigation } from "expo-router";
import { useState } from "react";
import { getLastTab, isTabName, type TabName } from "#/src/foundation/navigation-memory";

/** The parts of a navigation state that lead from one navigator to the next. */
interface State {
  routes: readonly { name: string; state?: State }[];
}

const launchTab = getLastTab();

const stateOf = (state: State | undefined, name: string): State | undefined =>
  state?.routes.find((route) => route.name === name)?.state;

/** The tab used last before this launch; none where the app was opened at the address of one of the tabs. */
export function useOpeningTab(): TabName | undefined {
  const navigation = useNavigation();
  const [tab] = useState(() => {
    const tabs = stateOf(stateOf(navigation.getState(), "(app)"), "(tabs)");
    return isTabName(tabs?.routes.at(-1)?.name) ? undefined : launchTab;
  });
  return tab;
}
