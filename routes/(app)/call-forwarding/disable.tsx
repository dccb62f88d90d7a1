import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function DisableCallForwardingRoute() {
  return <PlaceholderScreen title="Disable call forwarding" />;
}
