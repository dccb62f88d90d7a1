import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AcquirePendingRoute() {
  return (
    <StepStub
      title="Getting your number"
      events={[
        { type: "ACQUIRE.complete", assignedNumber: "+12125550199" },
        { type: "RESULT.error" },
        { type: "RESULT.voip" },
      ]}
    />
  );
}
