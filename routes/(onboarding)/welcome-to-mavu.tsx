import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WelcomeToMavuRoute() {
  return <PlaceholderScreen title="Welcome to Mavu" />;
}
