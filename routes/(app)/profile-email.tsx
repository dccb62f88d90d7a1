import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ProfileEmailRoute() {
  return <PlaceholderScreen title="E-mail" />;
}
