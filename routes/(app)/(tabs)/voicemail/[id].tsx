import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VoicemailDetailRoute() {
  return <PlaceholderScreen title="Voicemail message" />;
}
