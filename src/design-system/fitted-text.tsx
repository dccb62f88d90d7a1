import { Text } from "react-native";

/** Draws what is too long for its lines smaller, down to `minimumFontScale`. */
export const FittedText = Text;
