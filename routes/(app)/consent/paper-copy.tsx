import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function ConsentPaperCopyRoute() {
  return <PlaceholderScreen title="Paper copy" />;
}
