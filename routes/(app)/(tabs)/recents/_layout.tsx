import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { RecentsLayout } from "#/src/features/recents/recents-layout";

export default laterTab(RecentsLayout);

/** A link to a call has the history beneath it. */
export const unstable_settings = { initialRouteName: "index" };
