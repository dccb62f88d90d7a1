import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import type { AudioMode, AudioSeam } from "./contract";
import { createPlayer } from "./player";

export type * from "./contract";

declare module "../phone" {
  interface PhoneControls {
    /** A browser has one output alone: this tells which one a phone would use. */
    audio: { output(): "earpiece" | "loudspeaker" };
  }
}

let mode: AudioMode | undefined;

if (HAS_PHONE_CONTROLS)
  exposeControls("audio", {
    output: () => (mode?.shouldRouteThroughEarpiece ? "earpiece" : "loudspeaker"),
  });

export const audio: AudioSeam = {
  createPlayer,
  setMode: async (next) => {
    mode = next;
  },
};
