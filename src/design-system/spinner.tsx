import { t } from "@lingui/core/macro";
import { ActivityIndicator, type ActivityIndicatorProps } from "react-native";

/** Says what it shows, also as the only thing in a button. */
export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator role="progressbar" accessibilityLabel={t`Loading`} {...props} />
);
