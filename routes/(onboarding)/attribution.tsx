import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AttributionRoute() {
  return <PlaceholderScreen title="Attribution" />;
}
