import type { ViewProps } from "react-native";
import { beginPress } from "./presses";

/** For the app's outermost view, which sees each touch first, those of all windows too. */
export const pressGuard: ViewProps = {
  onStartShouldSetResponderCapture: ({ nativeEvent: { pageX, pageY } }) => beginPress({ x: pageX, y: pageY }),
};
