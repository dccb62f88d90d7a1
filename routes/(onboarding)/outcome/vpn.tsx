import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AcquireVpnRoute() {
  return <PlaceholderScreen title="VPN" />;
}
