import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function SuccessRoute() {
  return <PlaceholderScreen title="Account deleted" />;
}
