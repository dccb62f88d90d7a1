import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { SettingsRoute } from "#/src/features/settings/home/settings-screen";

export default laterTab(SettingsRoute);
