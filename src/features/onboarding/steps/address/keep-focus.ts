import type { ViewProps } from "react-native";

/** For what surrounds a field: presses beside it leave it its focus, as phones do by themselves. */
export const KEEP_FOCUS: ViewProps = {};
