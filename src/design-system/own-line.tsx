import { t } from "@lingui/core/macro";
import { View, type ViewProps } from "react-native";

interface OwnLineProps extends ViewProps {
  text: string;
  /** What has become of it. */
  state?: string;
}

/** Side and colour tell who speaks; a screen reader says it, with the words as one. */
export const OwnLine = ({ text, state, ...props }: OwnLineProps) => (
  <View accessible accessibilityLabel={[t`You: ${text}`, state].filter(Boolean).join(", ")} {...props} />
);
