import type { ViewProps } from "react-native";

/** For what holds buttons beside a text field: pressing them leaves the field its focus, as phones do by themselves. */
export const PRESS_KEEPS_FOCUS: ViewProps = {};
