import { Redirect } from "expo-router";
import { useState } from "react";
import { getLastTab } from "../navigation-memory";

let isLaunched = false;

/** The tabs are open: from now on the app's root address means the recents. */
export function markTabsOpened(): void {
  isLaunched = true;
}

/** The app opens on the tab that was used last. */
export function HomeRedirect() {
  const [tab] = useState(() => (isLaunched ? "recents" : getLastTab()));
  return <Redirect href={`/(app)/(tabs)/${tab}`} />;
}
