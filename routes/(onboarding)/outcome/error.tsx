import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AcquireErrorRoute() {
  return <PlaceholderScreen title="Something went wrong" />;
}
