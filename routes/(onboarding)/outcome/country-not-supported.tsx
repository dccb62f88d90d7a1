import { PlaceholderScreen } from "#/src/app-shell/placeholder-screen";

export default function CountryNotSupportedRoute() {
  return <PlaceholderScreen title="Country not supported" />;
}
