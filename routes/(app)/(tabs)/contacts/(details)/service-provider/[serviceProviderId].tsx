export { ServiceProviderDetailsScreen as default } from "#/src/features/contacts/service-provider/service-provider-details-screen";
