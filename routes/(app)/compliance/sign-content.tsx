import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function SignContentRoute() {
  return <PlaceholderScreen title="Sign" />;
}
