import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function EmailRoute() {
  return <PlaceholderScreen title="E-mail" />;
}
