import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { ContactsScreen } from "#/src/features/contacts/tab/contacts-screen";

export default laterTab(ContactsScreen);
