import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AcquireVoipRoute() {
  return <PlaceholderScreen title="VoIP number" />;
}
