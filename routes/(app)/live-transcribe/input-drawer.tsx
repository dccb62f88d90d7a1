import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function InputDrawerRoute() {
  return <PlaceholderScreen title="Type" />;
}
