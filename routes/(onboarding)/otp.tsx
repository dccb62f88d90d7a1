import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function OtpRoute() {
  return <PlaceholderScreen title="One-time code" />;
}
