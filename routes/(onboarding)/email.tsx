export { EmailScreen as default } from "#/src/features/onboarding/steps/email/email-screen";
