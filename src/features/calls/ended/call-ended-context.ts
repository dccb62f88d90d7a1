import { createContext, use } from "react";
import type { CallEntry, TranscriptMessage } from "../engine/types";
import type { CallEndedAccessoryContext, CallEndedAccessorySelection } from "./accessories/types";

/** What every piece of the screen after a call reads. */
interface CallEndedContextValue {
  activeEntry: CallEntry;
  accessoryContext: CallEndedAccessoryContext;
  /** The exclusive accessory stays the one that the screen first settled on. */
  accessories: CallEndedAccessorySelection;
  canShareTranscript: boolean;
  callTitle: string;
  /** The transcript card's background as "red, green, blue", to fade into. */
  fadeRgb: string;
  handleCallBackPress: () => void;
  handleDismissPress: () => void;
  handleSharePress: () => void;
  localUserId: string | undefined;
  /** Without system messages. */
  messages: TranscriptMessage[];
  showSpeakerTitles: boolean;
}

export const CallEndedContext = createContext<CallEndedContextValue | null>(null);

export function useCallEndedContext(): CallEndedContextValue {
  const value = use(CallEndedContext);
  if (!value) throw new Error("useCallEndedContext must be used inside CallEndedContext.Provider");
  return value;
}
