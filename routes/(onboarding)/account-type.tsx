export { AccountTypeScreen as default } from "#/src/features/onboarding/steps/account-type/account-type-screen";
