import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function RenameTranscriptRoute() {
  return <PlaceholderScreen title="Rename transcript" />;
}
