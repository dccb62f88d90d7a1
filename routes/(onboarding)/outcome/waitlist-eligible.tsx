export { AcquireWaitlistEligibleScreen as default } from "#/src/features/onboarding/steps/outcome/waitlist-eligible-screen";
