import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function RecentDetailRoute() {
  return <PlaceholderScreen title="Call" />;
}
