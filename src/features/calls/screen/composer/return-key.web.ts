import type { TextInputProps } from "react-native";

/** As on the phone; with Shift, Return always begins a new line, and in an input method it picks a word. */
export const returnKeyProps = (
  sends: boolean,
  send: () => void,
): Pick<TextInputProps, "enterKeyHint" | "onKeyPress"> => ({
  enterKeyHint: sends ? "send" : "enter",
  onKeyPress(event) {
    const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    if (!sends || key !== "Enter" || shiftKey || isComposing) return;
    event.preventDefault();
    send();
  },
});
