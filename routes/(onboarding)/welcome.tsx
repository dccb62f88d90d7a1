import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function WelcomeRoute() {
  return <StepStub title="Welcome" events={[{ type: "BEGIN" }]} />;
}
