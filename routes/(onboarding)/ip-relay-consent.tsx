import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function IpRelayConsentRoute() {
  return <PlaceholderScreen title="IP Relay consent" />;
}
