import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function LanguageRoute() {
  return <PlaceholderScreen title="Language" />;
}
