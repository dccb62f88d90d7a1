import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function NotLinkedRoute() {
  return <PlaceholderScreen title="Not linked" />;
}
