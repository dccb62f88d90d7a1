import { useIsCramped } from "#/src/foundation/insets";

/** With less height above the keyboard, the names are left out to show more captions. */
const HEIGHT_WITH_NAMES = 440;

export const useHasRoomForNames = (): boolean => !useIsCramped(HEIGHT_WITH_NAMES);
