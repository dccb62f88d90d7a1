import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TroubleshootSelectionRoute() {
  return <PlaceholderScreen title="Troubleshoot selection" />;
}
