import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VoicemailGreetingRoute() {
  return <PlaceholderScreen title="Voicemail greeting" />;
}
