export { VerifyIdentityScreen as default } from "#/src/features/onboarding/steps/verify-identity/verify-identity-screen";
