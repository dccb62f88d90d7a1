/** A text field would bring its keyboard back. */
export const takesFocusBack = (element: EventTarget | null): element is HTMLElement =>
  element instanceof HTMLElement && element.isConnected && !element.matches("input, textarea");
