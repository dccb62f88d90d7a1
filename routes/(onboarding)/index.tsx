import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function OnboardingIndexRoute() {
  return <PlaceholderScreen title="Onboarding" />;
}
