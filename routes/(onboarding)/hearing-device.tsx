import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function HearingDeviceRoute() {
  return <PlaceholderScreen title="Hearing device" />;
}
