import { makeMutable } from "react-native-reanimated";

/** How many px of the call's screen the open options cover, frame by frame, or the question for the place of 911. */
export const heightUnderOptions = makeMutable(0);
