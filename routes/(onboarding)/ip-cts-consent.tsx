import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function IpCtsConsentRoute() {
  return <StepStub title="IP CTS consent" events={[{ type: "SUBMIT.consent" }]} />;
}
