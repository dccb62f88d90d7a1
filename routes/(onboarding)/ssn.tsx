import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function SsnRoute() {
  return <PlaceholderScreen title="Social security number" />;
}
