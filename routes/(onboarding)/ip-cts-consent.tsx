import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function IpCtsConsentRoute() {
  return <PlaceholderScreen title="IP CTS consent" />;
}
