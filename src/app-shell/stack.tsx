export { Stack } from "expo-router";

/** The presentation of a bottom sheet; its detents, grabber and corners are the native stack's own options. */
export const FORM_SHEET = "formSheet";
