import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function PhoneRoute() {
  return <PlaceholderScreen title="Phone number" />;
}
