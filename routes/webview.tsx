import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WebViewRoute() {
  return <PlaceholderScreen title="Web page" />;
}
