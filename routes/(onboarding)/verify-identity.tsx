import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VerifyIdentityRoute() {
  return <PlaceholderScreen title="Verify identity" />;
}
