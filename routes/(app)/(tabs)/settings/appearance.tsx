import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AppearanceRoute() {
  return <PlaceholderScreen title="Appearance" />;
}
