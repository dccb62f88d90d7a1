import { getStatusBarHeight, useInsets } from ".";

const USUAL_HEIGHT = 24;

/** What a screen without the app's header keeps free above it. */
export const useStatusBarHeight = (): number => useInsets().top || getStatusBarHeight() || USUAL_HEIGHT;
