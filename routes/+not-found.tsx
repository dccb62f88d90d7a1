import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function NotFoundScreen() {
  return <PlaceholderScreen title="Not found" />;
}
