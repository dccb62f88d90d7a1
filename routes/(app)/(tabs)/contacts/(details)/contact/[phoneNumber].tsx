export { ContactDetailsScreen as default } from "#/src/features/contacts/details/contact-details-screen";
