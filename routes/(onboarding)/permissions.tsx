export { PermissionsScreen as default } from "#/src/features/onboarding/steps/permissions/permissions-screen";
