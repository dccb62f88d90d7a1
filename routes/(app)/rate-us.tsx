import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function RateUsRoute() {
  return <PlaceholderScreen title="Rate us" />;
}
