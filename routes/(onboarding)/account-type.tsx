import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function AccountTypeRoute() {
  return <PlaceholderScreen title="Account type" />;
}
