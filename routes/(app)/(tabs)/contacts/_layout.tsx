export { ContactsLayout as default } from "#/src/features/contacts/tab/contacts-layout";

/** A link to somebody's details has the contacts beneath it. */
export const unstable_settings = { initialRouteName: "index" };
