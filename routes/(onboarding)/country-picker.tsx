export { CountryPickerScreen as default } from "#/src/features/onboarding/steps/country-picker/country-picker-screen";
