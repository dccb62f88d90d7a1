import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function PhoneNumberRoute() {
  return <PlaceholderScreen title="Phone numbers" />;
}
