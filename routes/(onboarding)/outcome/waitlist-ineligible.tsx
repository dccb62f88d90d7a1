import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WaitlistIneligibleRoute() {
  return <PlaceholderScreen title="Waitlist" />;
}
