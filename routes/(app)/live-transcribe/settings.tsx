import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TranscribeSettingsRoute() {
  return <PlaceholderScreen title="Transcribe settings" />;
}
