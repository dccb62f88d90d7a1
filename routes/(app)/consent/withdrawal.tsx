import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ConsentWithdrawalRoute() {
  return <PlaceholderScreen title="Withdrawal" />;
}
