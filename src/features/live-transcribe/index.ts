// Stub: replaced by its owner.
import type { ReactNode } from "react";

export const LiveTranscribeOverlayInsetProvider = ({ children }: { children: ReactNode }) => children;
export const LiveTranscribeButtonContainer = () => null;
/** What tab screens keep free at their bottom for the floating button. */
export const useLiveTranscribeOverlayBottomInset = (): number => 0;
