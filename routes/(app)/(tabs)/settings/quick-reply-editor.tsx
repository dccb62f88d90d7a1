import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function QuickReplyEditRoute() {
  return <PlaceholderScreen title="Quick reply" />;
}
