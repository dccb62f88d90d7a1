import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { SettingsLayout } from "#/src/features/settings/settings-layout";

export default laterTab(SettingsLayout);

/** A link to one of the screens has the settings beneath it. */
export const unstable_settings = { initialRouteName: "index" };
