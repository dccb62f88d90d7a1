import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function WaitlistIneligibleRoute() {
  return <StepStub title="Waitlist" events={[{ type: "EXIT" }]} />;
}
