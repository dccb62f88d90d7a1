import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function PermissionsRoute() {
  return <PlaceholderScreen title="Permissions" />;
}
