import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { VoicemailLayout } from "#/src/features/voicemail/list/voicemail-layout";

export default laterTab(VoicemailLayout);

export const unstable_settings = { initialRouteName: "index" };
