import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function VerifyIdentityRoute() {
  return <StepStub title="Verify identity" events={[{ type: "NEXT" }]} />;
}
