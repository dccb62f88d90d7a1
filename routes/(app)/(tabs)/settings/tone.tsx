import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ToneRoute() {
  return <PlaceholderScreen title="Tone" />;
}
