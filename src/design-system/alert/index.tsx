/*
 * Picks the alert colours from the current theme and mounts the host that draws what Alert.alert
 * is asked to show, so alerts have these colours only while the provider is mounted.
 */
import { useTheme } from "../theme";
import { AlertHost } from "./host";

export { Alert } from "./presenter";

/** The alerts' host in the app's colours; mounted once. */
export function MavuAlertProvider() {
  const { colorScheme, tokens } = useTheme();
  const { background, text } = tokens.colors;
  return (
    <AlertHost
      colorScheme={colorScheme}
      destructiveColor={colorScheme === "dark" ? background.danger.strong.enabled : text.danger.stronger}
      containerColor={background.beige.weakest}
      titleColor={text.neutral.strongest}
      textColor={text.neutral.weak}
      buttonColor={text.brand.strong}
      buttonForegroundColor={text.onbrand.stronger}
    />
  );
}
