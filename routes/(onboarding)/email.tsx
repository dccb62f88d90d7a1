import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function EmailRoute() {
  return <StepStub title="E-mail" events={[{ type: "SUBMIT.email", email: "ada@example.com" }]} />;
}
