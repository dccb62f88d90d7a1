import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WelcomeRoute() {
  return <PlaceholderScreen title="Welcome" />;
}
