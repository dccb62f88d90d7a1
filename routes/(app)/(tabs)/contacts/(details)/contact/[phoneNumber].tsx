import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ContactDetailsRoute() {
  return <PlaceholderScreen title="Contact" />;
}
