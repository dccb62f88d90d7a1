import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

interface Emitter {
  emit(event: string, payload: unknown): void;
}

const SAID = ["The soup is ready.", "Come and sit down."];
const WORD_MS = 60;

/** Somebody speaks; the recogniser ends after each sentence, as those of older phones do. */
export function createRecogniser(host: Host): Played {
  let session = 0;
  let line = 0;
  return {
    supportsOnDeviceRecognition: () => true,
    getSpeechRecognitionServices: () => ["example.speech"],
    getSupportedLocales: () => later(host, () => ({ locales: ["en-US"], installedLocales: ["en-US"] })),
    start(this: Emitter) {
      const mine = ++session;
      const tell = (ms: number, event: string, payload: unknown) =>
        host.setTimeout(() => {
          if (mine === session) this.emit(event, payload);
        }, ms);
      const result = (transcript: string, isFinal: boolean) => ({ results: [{ transcript }], isFinal });
      tell(0, "audiostart", { uri: null });
      const sentence = SAID[line++];
      if (!sentence) return;
      const words = sentence.split(" ");
      words.forEach((_, index) => {
        tell((index + 1) * WORD_MS, "result", result(words.slice(0, index + 1).join(" "), false));
      });
      const end = (words.length + 1) * WORD_MS;
      tell(end, "result", result(sentence, true));
      tell(end, "end", null);
    },
    stop(this: Emitter) {
      session++;
      host.setTimeout(() => this.emit("end", null), 0);
    },
    abort(this: Emitter) {
      session++;
      this.emit("error", { error: "aborted", message: "Speech recognition aborted.", code: -1 });
      host.setTimeout(() => this.emit("end", null), 0);
    },
  };
}
