import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function DemoUnavailableRoute() {
  return <StepStub title="Demo unavailable" events={[{ type: "BACK" }]} />;
}
