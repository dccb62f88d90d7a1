import { View } from "react-native";
import { useCoveredBottom } from "#/src/foundation/insets";

/** Keeps the end of a page that fills the sheet above the keyboard, or else above the phone's own bar. */
export const RoomBelow = () => <View style={{ height: useCoveredBottom() }} />;
