export { AddressScreen as default } from "#/src/features/onboarding/steps/address/address-screen";
