import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function FeedbackRoute() {
  return <PlaceholderScreen title="Delete account" />;
}
