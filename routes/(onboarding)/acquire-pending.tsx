export { AcquirePendingScreen as default } from "#/src/features/onboarding/steps/acquire/acquire-pending-screen";
