import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ModalScreen() {
  return <PlaceholderScreen title="Modal" />;
}
