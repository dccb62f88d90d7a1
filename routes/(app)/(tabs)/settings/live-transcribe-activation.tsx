import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function LiveTranscribeActivationRoute() {
  return <PlaceholderScreen title="Live Transcribe activation" />;
}
