import type { SpeechRecogniser } from "./contract";
import { createRoom } from "./room";
import { systemRecogniser } from "./system-recogniser";

export type * from "./contract";

/** A browser that is driven by a script has the name of a recogniser, but nobody to listen to. */
const hasRecogniser =
  typeof window !== "undefined" &&
  ("SpeechRecognition" in window || "webkitSpeechRecognition" in window) &&
  !navigator.webdriver;

export const speechRecogniser: SpeechRecogniser = hasRecogniser ? systemRecogniser : createRoom();
