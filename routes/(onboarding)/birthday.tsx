export { BirthdayScreen as default } from "#/src/features/onboarding/steps/birthday/birthday-screen";
