import { createContext, type ReactNode, use, useState } from "react";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { getLiveTranscribeOverlayBottomInset, getLiveTranscribeOverlayBottomOffset } from "./overlay-insets";
import { useLiveTranscribeOverlayVisibility } from "./use-live-transcribe-overlay-visibility";

interface LiveTranscribeOverlayInsets {
  /** What the tabs' screens keep free below their content. */
  bottomInset: number;
  /** How far above the screen's end the button stands. */
  bottomOffset: number;
  setButtonHeight: ((height: number) => void) | null;
}

const InsetsContext = createContext<LiveTranscribeOverlayInsets>({
  bottomInset: 0,
  bottomOffset: 0,
  setButtonHeight: null,
});

export function LiveTranscribeOverlayInsetProvider({ children }: { children: ReactNode }) {
  const { shouldReserveInset } = useLiveTranscribeOverlayVisibility();
  const [buttonHeight, setButtonHeight] = useState<number | null>(null);
  const liveBottomInset = useInsets().bottom;
  const insets = {
    bottomInset: getLiveTranscribeOverlayBottomInset({ shouldReserveInset, buttonHeight }),
    bottomOffset: getLiveTranscribeOverlayBottomOffset({
      fallbackBottomInset: getInitialInsets()?.bottom,
      liveBottomInset,
    }),
    setButtonHeight,
  };
  return <InsetsContext value={insets}>{children}</InsetsContext>;
}

export const useLiveTranscribeOverlayBottomInset = (): number => use(InsetsContext).bottomInset;
export const useLiveTranscribeOverlayBottomOffset = (): number => use(InsetsContext).bottomOffset;

export function useSetLiveTranscribeOverlayButtonHeight(): (height: number) => void {
  const { setButtonHeight } = use(InsetsContext);
  if (!setButtonHeight)
    throw new Error("useSetLiveTranscribeOverlayButtonHeight must be used within the tabs layout");
  return setButtonHeight;
}
