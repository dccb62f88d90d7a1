import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function WelcomeToMavuRoute() {
  return <StepStub title="Welcome to Mavu" events={[{ type: "NEXT" }]} />;
}
