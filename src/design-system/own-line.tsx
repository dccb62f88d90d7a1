import { t } from "@lingui/core/macro";
import { View, type ViewProps } from "react-native";

interface OwnLineProps extends ViewProps {
  text: string;
  /** How far its delivery has come. */
  state?: string;
}

/** The user's own words. Side and colour show that they are the user's; a screen reader says "You". */
export const OwnLine = ({ text, state, ...props }: OwnLineProps) => (
  <View accessible accessibilityLabel={[t`You: ${text}`, state].filter(Boolean).join(", ")} {...props} />
);
