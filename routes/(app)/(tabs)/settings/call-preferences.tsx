import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CallPreferencesRoute() {
  return <PlaceholderScreen title="Call preferences" />;
}
