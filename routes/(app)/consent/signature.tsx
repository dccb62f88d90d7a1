import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ConsentSignatureRoute() {
  return <PlaceholderScreen title="Signature" />;
}
