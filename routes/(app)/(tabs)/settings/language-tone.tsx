import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function LanguageToneRoute() {
  return <PlaceholderScreen title="Language and tone" />;
}
