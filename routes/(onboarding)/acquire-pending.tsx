import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AcquirePendingRoute() {
  return <PlaceholderScreen title="Getting your number" />;
}
