// The live transcription of a room is still to come; the shell keeps its places free.
import type { ReactNode } from "react";

export const LiveTranscribeOverlayInsetProvider = ({ children }: { children: ReactNode }) => children;
export const LiveTranscribeButtonContainer = () => null;
/** What tab screens keep free at their bottom for the floating button. */
export const useLiveTranscribeOverlayBottomInset = (): number => 0;
