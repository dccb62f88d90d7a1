import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function EnableCallForwardingRoute() {
  return <PlaceholderScreen title="Enable call forwarding" />;
}
