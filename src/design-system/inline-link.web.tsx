import type { KeyboardEvent } from "react";
import { Text, type TextProps } from "./text";

/** The browser presses nothing but real links and buttons for Enter. */
export function InlineLink({ onPress, ...props }: TextProps & { onPress: () => void }) {
  const keyboard = {
    onKeyDown: ({ key }: KeyboardEvent) => {
      if (key === "Enter") onPress();
    },
  };
  return <Text role="link" onPress={onPress} {...keyboard} {...props} />;
}
