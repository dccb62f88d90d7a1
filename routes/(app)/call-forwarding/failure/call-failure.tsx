import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CallFailureRoute() {
  return <PlaceholderScreen title="Call failure" />;
}
