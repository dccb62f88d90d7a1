import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function FailureRoute() {
  return <PlaceholderScreen title="Failure" />;
}
