import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CommunicationPreferenceRoute() {
  return <PlaceholderScreen title="Communication preference" />;
}
