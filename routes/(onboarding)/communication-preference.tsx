import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function CommunicationPreferenceRoute() {
  return (
    <StepStub
      title="Communication preference"
      events={[{ type: "SUBMIT.communicationPreference", choice: "speaking" }]}
    />
  );
}
