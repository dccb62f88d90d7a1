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
  /** The library calls some members without their module. */
  let module: Emitter | undefined;
  const end = () => host.setTimeout(() => module?.emit("end", null), 0);
  return {
    supportsOnDeviceRecognition: () => true,
    getSpeechRecognitionServices: () => ["example.speech"],
    getSupportedLocales: () => later(host, () => ({ locales: ["en-US"], installedLocales: ["en-US"] })),
    start(this: Emitter) {
      module = this;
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
      const said = (words.length + 1) * WORD_MS;
      tell(said, "result", result(sentence, true));
      tell(said, "end", null);
    },
    stop() {
      session++;
      end();
    },
    abort() {
      session++;
      module?.emit("error", { error: "aborted", message: "Speech recognition aborted.", code: -1 });
      end();
    },
  };
}
