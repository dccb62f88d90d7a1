import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AttributionRoute() {
  return <StepStub title="Attribution" events={[{ type: "SUBMIT.attribution" }]} />;
}
