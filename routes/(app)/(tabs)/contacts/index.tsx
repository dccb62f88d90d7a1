export { ContactsScreen as default } from "#/src/features/contacts/tab/contacts-screen";
