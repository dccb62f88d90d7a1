import { useIsCramped } from "#/src/foundation/insets";
import { useFontScale } from "#/src/platform/window";

/** At font scale 1. A lower window, or less above the keyboard, leaves a step only a small title. */
const HEIGHT_WITH_TITLE = 480;

export const useHasRoomForTitle = (): boolean => !useIsCramped(HEIGHT_WITH_TITLE * useFontScale());
