// Stub: replaced by its owner.
import type { ReactNode } from "react";

export const LiveTranscribeOverlayInsetProvider = ({ children }: { children: ReactNode }) => children;
export const LiveTranscribeButtonContainer = () => null;
