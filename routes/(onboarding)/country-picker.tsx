export { CountryPickerScreen as default } from "#/src/features/onboarding";
