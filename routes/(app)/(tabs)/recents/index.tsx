import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { RecentsScreen } from "#/src/features/recents/recents-screen";

export default laterTab(RecentsScreen);
