import type { ViewProps } from "react-native";
import { beginPress } from "./presses";

/** For the app's outermost view, which gets each touch first, also those in dialogs. */
export const pressGuard: ViewProps = {
  onStartShouldSetResponderCapture: ({ nativeEvent: { pageX, pageY } }) => beginPress({ x: pageX, y: pageY }),
};
