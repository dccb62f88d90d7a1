import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function PermissionsRoute() {
  return <StepStub title="Permissions" events={[{ type: "SUBMIT.permissions", result: "denied" }]} />;
}
