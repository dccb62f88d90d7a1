import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ProfileRoute() {
  return <PlaceholderScreen title="Profile" />;
}
