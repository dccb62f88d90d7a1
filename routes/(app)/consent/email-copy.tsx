import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ConsentEmailCopyRoute() {
  return <PlaceholderScreen title="E-mail copy" />;
}
