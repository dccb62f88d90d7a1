import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function NameCaptureRoute() {
  return <PlaceholderScreen title="Name" />;
}
