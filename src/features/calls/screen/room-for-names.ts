import { useIsCramped } from "#/src/foundation/insets";

/** With less above the keyboard, words are worth more than the names above them. */
const HEIGHT_WITH_NAMES = 440;

export const useHasRoomForNames = (): boolean => !useIsCramped(HEIGHT_WITH_NAMES);
