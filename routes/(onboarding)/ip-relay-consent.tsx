import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function IpRelayConsentRoute() {
  return <StepStub title="IP Relay consent" events={[{ type: "SUBMIT.ipRelayConsent" }]} />;
}
