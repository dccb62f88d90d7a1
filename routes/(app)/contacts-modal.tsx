import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ContactsModalScreen() {
  return <PlaceholderScreen title="Contacts" />;
}
