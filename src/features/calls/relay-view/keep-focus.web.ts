/** A browser would take the focus, and the keyboard with it, from the field whenever a control is pressed. */
export const KEEPS_FOCUS = {
  onMouseDown(event: MouseEvent) {
    const isField = event.target instanceof Element && event.target.closest("textarea");
    if (!isField) event.preventDefault();
  },
};
