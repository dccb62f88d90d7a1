export { IpRelayConsentScreen as default } from "#/src/features/onboarding/steps/consent/ip-relay-consent-screen";
