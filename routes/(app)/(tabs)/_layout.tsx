import { getLastTab } from "#/src/app-shell/navigation-memory";

export { TabLayout as default } from "#/src/app-shell/tabs/tab-layout";

export const unstable_settings = { initialRouteName: getLastTab() };
