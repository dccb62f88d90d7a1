export { DetailsLayout as default } from "#/src/features/contacts/details-layout";
