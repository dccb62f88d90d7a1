import type { TextInputProps } from "react-native";

/** What the keyboard's Return key does in a field of several lines. */
export const returnKeyProps = (
  sends: boolean,
  send: () => void,
): Pick<TextInputProps, "submitBehavior" | "returnKeyType" | "onSubmitEditing"> => ({
  submitBehavior: sends ? "submit" : "newline",
  returnKeyType: sends ? "send" : "default",
  onSubmitEditing: sends ? send : undefined,
});
