import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function DefaultProviderRoute() {
  return <PlaceholderScreen title="Default provider" />;
}
