import { create } from "zustand";
import { withDevtools } from "#/src/foundation/debug";
import { accessibility } from "#/src/platform/accessibility";

interface AccessibilityState {
  reduceMotion: boolean;
  isScreenReaderEnabled: boolean;
  grayscale: boolean;
  /** Settings that only iOS has; on Android they never change. */
  ios: {
    boldText: boolean;
    reduceTransparency: boolean;
    invertColors: boolean;
    darkerSystemColors: boolean;
  };
  android: { highTextContrast: boolean };
}

export const INITIAL_NATIVE_STATE: AccessibilityState = {
  reduceMotion: false,
  isScreenReaderEnabled: false,
  grayscale: false,
  ios: { boldText: false, reduceTransparency: false, invertColors: false, darkerSystemColors: false },
  android: { highTextContrast: false },
};

/** The phone's accessibility settings, kept here because the phone itself tells them only by a promise. */
export const useAccessibilityStore = create<AccessibilityState>()(
  withDevtools(() => INITIAL_NATIVE_STATE, { name: "AccessibilityStore" }),
);

async function readNativeAccessibilityState(): Promise<Omit<AccessibilityState, "ios">> {
  const [isScreenReaderEnabled, reduceMotion, grayscale] = await Promise.all([
    accessibility.isScreenReaderEnabled(),
    accessibility.isReduceMotionEnabled(),
    accessibility.isGrayscaleEnabled(),
  ]);
  const highTextContrast = await accessibility.isHighTextContrastEnabled();
  return { isScreenReaderEnabled, reduceMotion, grayscale, android: { highTextContrast } };
}

const { setState } = useAccessibilityStore;
const setIos = (changes: Partial<AccessibilityState["ios"]>) =>
  setState(({ ios }) => ({ ios: { ...ios, ...changes } }));

export const accessibilityActions = {
  setScreenReader: (isScreenReaderEnabled: boolean) => setState({ isScreenReaderEnabled }),
  setReduceMotion: (reduceMotion: boolean) => setState({ reduceMotion }),
  setGrayscale: (grayscale: boolean) => setState({ grayscale }),
  setBoldText: (boldText: boolean) => setIos({ boldText }),
  setReduceTransparency: (reduceTransparency: boolean) => setIos({ reduceTransparency }),
  setInvertColors: (invertColors: boolean) => setIos({ invertColors }),
  setDarkerSystemColors: (darkerSystemColors: boolean) => setIos({ darkerSystemColors }),
  setHighTextContrast: (highTextContrast: boolean) =>
    setState(({ android }) => ({ android: { ...android, highTextContrast } })),
  async refresh() {
    setState(await readNativeAccessibilityState());
  },
};
export type AccessibilityActions = typeof accessibilityActions;
