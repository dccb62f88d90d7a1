export { AcquireVpnScreen as default } from "#/src/features/onboarding/steps/outcome/refusal-screens";
