export { PhoneNumberScreen as default } from "#/src/features/settings/phone-number/phone-number-screen";
