/** Whether an element may get its focus back. A text field may not: it would open the keyboard again. */
export const takesFocusBack = (element: EventTarget | null): element is HTMLElement =>
  element instanceof HTMLElement && element.isConnected && !element.matches("input, textarea");
