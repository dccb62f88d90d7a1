import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function EmergencyLocationRoute() {
  return <PlaceholderScreen title="Emergency location" />;
}
