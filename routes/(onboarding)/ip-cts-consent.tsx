export { IpCtsConsentScreen as default } from "#/src/features/onboarding/steps/consent/ip-cts-consent-screen";
