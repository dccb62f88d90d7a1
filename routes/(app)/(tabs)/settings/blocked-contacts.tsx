import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function BlockedContactsRoute() {
  return <PlaceholderScreen title="Blocked contacts" />;
}
