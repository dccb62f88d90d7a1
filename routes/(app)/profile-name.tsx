import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ProfileNameRoute() {
  return <PlaceholderScreen title="Name" />;
}
