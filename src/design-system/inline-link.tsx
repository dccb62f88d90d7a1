import { Text, type TextProps } from "./text";

/** A link among the words of a text. */
export const InlineLink = (props: TextProps & { onPress: () => void }) => <Text role="link" {...props} />;
