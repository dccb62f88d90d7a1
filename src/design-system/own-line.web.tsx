import { t } from "@lingui/core/macro";
import { Text, View, type ViewProps } from "react-native";
import { UNSEEN } from "./unseen";

/** A browser's screen readers ignore the label of a plain text, so "You" stands in the text itself, unseen. */
export const OwnLine = ({
  children,
  text: _,
  state: __,
  ...props
}: ViewProps & { text: string; state?: string }) => (
  <View {...props}>
    <Text className={UNSEEN}>{t`You:`} </Text>
    {children}
  </View>
);
