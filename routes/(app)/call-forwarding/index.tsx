import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CallForwardingRoute() {
  return <PlaceholderScreen title="Call forwarding" />;
}
