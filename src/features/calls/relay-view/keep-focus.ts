/** On the phone, a press on a control leaves the field its focus. */
export const KEEPS_FOCUS = {};
