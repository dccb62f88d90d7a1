import { useEffect } from "react";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { SeedKey } from "./actions";
import { useTranscriptSeeding } from "./use-transcript-seeding";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** There once the files are ready and the user is known. */
    transcripts: { seed(key: SeedKey): Promise<void> };
  }
}

/** The seeding of the debug sheet for a script: `await __phone.transcripts.seed("long-call")`. */
export function TranscriptSeedingControl() {
  const { isReady, isSignedIn, seed } = useTranscriptSeeding();
  useEffect(() => {
    if (HAS_PHONE_CONTROLS && isReady && isSignedIn) exposeControls("transcripts", { seed });
  });
  return null;
}
