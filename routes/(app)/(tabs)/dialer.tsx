import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { DialerScreen } from "#/src/features/dialer/dialer-screen";

export default laterTab(DialerScreen);
