/** None in browsers, where the transition would stretch the texts and fields of a growing column. */
export const COLUMN_TRANSITION = undefined;
