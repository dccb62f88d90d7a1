import type { SpeechRecogniser } from "./contract";
import { createRoom } from "./room";
import { systemRecogniser } from "./system-recogniser";

export type * from "./contract";

/** In a browser driven by a script nobody speaks to the recogniser: there the played room takes its place. */
const hasRecogniser =
  typeof window !== "undefined" &&
  ("SpeechRecognition" in window || "webkitSpeechRecognition" in window) &&
  !navigator.webdriver;

export const speechRecogniser: SpeechRecogniser = hasRecogniser ? systemRecogniser : createRoom();
