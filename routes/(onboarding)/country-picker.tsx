import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CountryPickerRoute() {
  return <PlaceholderScreen title="Country" />;
}
