import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function SettingsRoute() {
  return <PlaceholderScreen title="Settings" />;
}
