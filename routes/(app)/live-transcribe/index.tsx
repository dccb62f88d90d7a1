import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TranscribeRoute() {
  return <PlaceholderScreen title="Live Transcribe" />;
}
