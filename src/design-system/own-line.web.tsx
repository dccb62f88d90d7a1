import { t } from "@lingui/core/macro";
import { Text, View, type ViewProps } from "react-native";
import { UNSEEN } from "./unseen";

/** In a page only what can be pressed has a name that is read in place of its words. */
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
