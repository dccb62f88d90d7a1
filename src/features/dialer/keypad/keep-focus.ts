/** For a view whose controls must not take the focus from a text field: on the phone a touch never does. */
export const KEEP_FOCUS = {};
