import { StepStub } from "#/src/features/onboarding/steps/step-stub";

export default function AcquireVpnRoute() {
  return <StepStub title="VPN" events={[{ type: "RETRY" }, { type: "EXIT" }]} />;
}
