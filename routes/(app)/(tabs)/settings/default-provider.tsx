export { DefaultProviderScreen as default } from "#/src/features/compliance/default-provider/default-provider-screen";
