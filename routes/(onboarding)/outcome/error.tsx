import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AcquireErrorRoute() {
  return <StepStub title="Something went wrong" events={[{ type: "RETRY" }, { type: "EXIT" }]} />;
}
