import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function BirthdayRoute() {
  return <PlaceholderScreen title="Birthday" />;
}
