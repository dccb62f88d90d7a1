import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function QuickRepliesRoute() {
  return <PlaceholderScreen title="Quick replies" />;
}
