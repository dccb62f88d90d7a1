import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VerifyingRoute() {
  return <PlaceholderScreen title="Verifying" />;
}
