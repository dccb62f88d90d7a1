import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function BirthdayRoute() {
  return <StepStub title="Birthday" events={[{ type: "SUBMIT.birthday", birthday: "05/17/1990" }]} />;
}
