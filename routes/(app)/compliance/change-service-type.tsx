import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ChangeServiceTypeRoute() {
  return <PlaceholderScreen title="Change service type" />;
}
