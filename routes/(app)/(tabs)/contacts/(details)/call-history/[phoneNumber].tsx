import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CallHistoryRoute() {
  return <PlaceholderScreen title="Call history" />;
}
