import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AcquireVoipRoute() {
  return <StepStub title="VoIP number" events={[{ type: "RETRY" }, { type: "EXIT" }]} />;
}
