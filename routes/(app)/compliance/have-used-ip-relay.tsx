import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function HaveUsedIpRelayRoute() {
  return <PlaceholderScreen title="Have you used IP Relay?" />;
}
