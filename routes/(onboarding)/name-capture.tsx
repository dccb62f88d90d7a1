import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function NameCaptureRoute() {
  return <StepStub title="Name" events={[{ type: "SUBMIT.name", name: "Ada Bell" }]} />;
}
