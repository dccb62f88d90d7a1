export { ContactsModalScreen as default } from "#/src/features/contacts/picker/contacts-modal-screen";
