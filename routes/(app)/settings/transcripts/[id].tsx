import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TranscriptDetailRoute() {
  return <PlaceholderScreen title="Transcript" />;
}
