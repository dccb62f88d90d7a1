import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VoicemailRoute() {
  return <PlaceholderScreen title="Voicemail" />;
}
