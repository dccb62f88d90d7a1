import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function LiveTranscribeSettingsRoute() {
  return <PlaceholderScreen title="Live Transcribe" />;
}
