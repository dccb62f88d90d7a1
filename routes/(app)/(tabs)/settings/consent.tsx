import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ConsentRoute() {
  return <PlaceholderScreen title="Consent" />;
}
