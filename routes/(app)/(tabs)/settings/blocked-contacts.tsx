export { BlockedContactsScreen as default } from "#/src/features/settings/blocked-contacts/blocked-contacts-screen";
