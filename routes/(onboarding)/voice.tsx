import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function VoiceRoute() {
  return <PlaceholderScreen title="Voice" />;
}
