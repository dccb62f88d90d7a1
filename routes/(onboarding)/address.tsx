import { StepStub } from "#/src/features/onboarding/steps/step-stub";

const ADDRESS = {
  formatted: "12 Main St, Springfield, IL 62701, US",
  streetNumber: "12",
  streetName: "Main St",
  city: "Springfield",
  state: "IL",
  zip: "62701",
  country: "US",
  latitude: 39.8,
  longitude: -89.65,
  apt: "",
};

export default function AddressRoute() {
  return <StepStub title="Address" events={[{ type: "SUBMIT.address", address: ADDRESS }]} />;
}
