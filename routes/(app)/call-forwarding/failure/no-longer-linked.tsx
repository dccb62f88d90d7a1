import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function NoLongerLinkedRoute() {
  return <PlaceholderScreen title="No longer linked" />;
}
