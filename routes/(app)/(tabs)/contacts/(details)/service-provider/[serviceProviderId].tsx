import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ServiceProviderDetailsRoute() {
  return <PlaceholderScreen title="Service provider" />;
}
