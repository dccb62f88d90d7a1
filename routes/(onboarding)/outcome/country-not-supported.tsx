import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function CountryNotSupportedRoute() {
  return <StepStub title="Country not supported" events={[{ type: "RETRY" }, { type: "EXIT" }]} />;
}
