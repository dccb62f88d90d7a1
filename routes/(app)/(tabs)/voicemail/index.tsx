import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { VoicemailScreen } from "#/src/features/voicemail/list/voicemail-screen";

export default laterTab(VoicemailScreen);
