import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function MicrophonePermissionRoute() {
  return <PlaceholderScreen title="Microphone permission" />;
}
