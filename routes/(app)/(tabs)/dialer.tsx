import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function DialerRoute() {
  return <PlaceholderScreen title="Dialer" />;
}
