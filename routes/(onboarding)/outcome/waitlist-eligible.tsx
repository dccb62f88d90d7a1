import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function WaitlistEligibleRoute() {
  return (
    <StepStub
      title="Waitlist"
      events={[{ type: "SUBMIT.waitlist", name: "Ada Bell", email: "ada@example.com" }, { type: "EXIT" }]}
    />
  );
}
