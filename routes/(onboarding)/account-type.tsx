import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AccountTypeRoute() {
  return <StepStub title="Account type" events={[{ type: "SUBMIT.accountType", choice: "myself" }]} />;
}
