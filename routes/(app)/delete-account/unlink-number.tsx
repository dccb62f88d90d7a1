import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function UnlinkNumberRoute() {
  return <PlaceholderScreen title="Unlink number" />;
}
