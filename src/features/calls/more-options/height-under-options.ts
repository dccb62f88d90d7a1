import { makeMutable } from "react-native-reanimated";

/** How many px of the call's screen the open options cover, frame by frame. */
export const heightUnderOptions = makeMutable(0);
