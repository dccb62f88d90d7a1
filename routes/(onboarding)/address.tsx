import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AddressRoute() {
  return <PlaceholderScreen title="Address" />;
}
