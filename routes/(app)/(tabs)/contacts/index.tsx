import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ContactsRoute() {
  return <PlaceholderScreen title="Contacts" />;
}
