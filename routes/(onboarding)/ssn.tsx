import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function SsnRoute() {
  return (
    <StepStub title="Social security number" events={[{ type: "SUBMIT.ssn", requiredConsent: "ip-cts" }]} />
  );
}
