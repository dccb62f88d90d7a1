import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function TroubleshootListRoute() {
  return <PlaceholderScreen title="Troubleshoot" />;
}
