import { laterTab } from "#/src/app-shell/tabs/later-tab";
import { ContactsLayout } from "#/src/features/contacts/tab/contacts-layout";

export default laterTab(ContactsLayout);

/** A link to somebody's details has the contacts beneath it. */
export const unstable_settings = { initialRouteName: "index" };
