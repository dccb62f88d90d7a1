import type { LiveTranscribeSessionActions } from "./session-store";

let openVisit: LiveTranscribeSessionActions | undefined;

/** Returns how to leave the visit again; a visit opened since then stays. */
export function enterVisit(actions: LiveTranscribeSessionActions): () => void {
  openVisit = actions;
  return () => {
    if (openVisit === actions) openVisit = undefined;
  };
}

/** Adds a sentence nobody has said; false while live transcribe is closed. */
export function appendDebugTranscriptionSegment(text: string): boolean {
  openVisit?.handleTranscriptionSegment(text, true);
  return openVisit !== undefined;
}
