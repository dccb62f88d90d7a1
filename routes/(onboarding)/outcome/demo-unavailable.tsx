import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function DemoUnavailableRoute() {
  return <PlaceholderScreen title="Demo unavailable" />;
}
