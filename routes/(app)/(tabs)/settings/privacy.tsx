import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function PrivacyRoute() {
  return <PlaceholderScreen title="Privacy" />;
}
