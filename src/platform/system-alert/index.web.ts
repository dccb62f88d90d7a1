import type { ShowAlert } from "./contract";

export type { AlertButton } from "./contract";

/** A browser's own windows know one answer or two. */
export const showSystemAlert: ShowAlert = (title, message, buttons) => {
  const text = message ? `${title}\n\n${message}` : title;
  const cancel = buttons.find((button) => button.style === "cancel");
  const confirm = buttons.find((button) => button.style !== "cancel");
  if (!cancel || !confirm) {
    globalThis.alert?.(text);
    buttons[0]?.onPress?.();
  } else {
    (globalThis.confirm?.(text) ? confirm : cancel).onPress?.();
  }
};
