import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function RecentsRoute() {
  return <PlaceholderScreen title="Recents" />;
}
