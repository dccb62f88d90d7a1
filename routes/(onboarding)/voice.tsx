import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function VoiceRoute() {
  return <StepStub title="Voice" events={[{ type: "SUBMIT.voice", choice: "neutral" }]} />;
}
