/** A browser would stretch the texts and fields of a column that grows. */
export const COLUMN_TRANSITION = undefined;
