import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function WaitlistEligibleRoute() {
  return <PlaceholderScreen title="Waitlist" />;
}
