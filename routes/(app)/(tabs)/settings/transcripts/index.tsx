import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TranscriptsRoute() {
  return <PlaceholderScreen title="Transcripts" />;
}
