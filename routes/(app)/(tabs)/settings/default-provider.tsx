export { DefaultProviderScreen as default } from "#/src/features/number-transfer/default-provider-screen";
