import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function HearingDeviceRoute() {
  return <StepStub title="Hearing device" events={[{ type: "SUBMIT.hearingDevice", choice: "none" }]} />;
}
