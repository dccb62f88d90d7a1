import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function SupportRoute() {
  return <PlaceholderScreen title="Support" />;
}
