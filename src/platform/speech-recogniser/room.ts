import { wait } from "#/packages/core/wait";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners, type Listeners } from "../subscription";
import type {
  ModelDownload,
  RecogniserErrorCode,
  RecogniserEvent,
  RecogniserEvents,
  RecognitionOptions,
  SpeechRecogniser,
  SupportedLocales,
} from "./contract";
import { ROOM_TALK } from "./room-talk";

type Command = "start" | "stop" | "abort";

interface RoomControls {
  /** Switches the room's own conversation off and on. */
  talk(on: boolean): void;
  /** How fast people speak; 1 is usual. */
  pace(factor: number): void;
  /** Somebody says this, word by word; `unfinished` leaves the sentence open. Resolves once it was said. */
  say(sentence: string, options?: { unfinished?: boolean }): Promise<void>;
  /** Nobody has spoken for so long that the recogniser gives up. */
  silence(): void;
  /** Sound without words, from 0 to 10. */
  noise(level: number): void;
  /** An error, after which the recogniser ends as a phone's does. */
  fail(error: RecogniserErrorCode): void;
  /** The recogniser ends by itself, without an error. */
  end(): void;
  emit<Event extends RecogniserEvent>(event: Event, payload: RecogniserEvents[Event]): void;
  isListening(): boolean;
  /** The options of each start, the latest last. */
  starts: RecognitionOptions[];
  /** The next call of that command is refused. */
  failNext(command: Command): void;
  services(packages: string[], locales?: SupportedLocales): void;
  download(outcome: ModelDownload["status"], delayMs?: number): void;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** The room around the phone, as its speech recogniser hears it. */
    room: RoomControls;
  }
}

const WORD_MS = 280;
const PAUSE_MS = 1100;
const VOLUME_MS = 100;
/** A recogniser opens the microphone a moment after it was started. */
const START_MS = 60;

/** A speech recogniser in a lively room. */
export function createRoom(): SpeechRecogniser {
  const listeners: { [Event in RecogniserEvent]: Listeners<RecogniserEvents[Event]> } = {
    result: createListeners(),
    volumechange: createListeners(),
    error: createListeners(),
    audiostart: createListeners(),
    audioend: createListeners(),
    end: createListeners(),
  };
  const emit: RoomControls["emit"] = (event, payload) => listeners[event].emit(payload);

  const starts: RecognitionOptions[] = [];
  const refused = new Set<Command>();
  let session = 0;
  let isListening = false;
  let talks = true;
  let pace = 1;
  let isSpeaking = false;
  let heard = "";
  let line = 0;
  let services = ["phone.speech"];
  let locales: SupportedLocales = { locales: ["en-US", "es-US", "fr-CA"], installedLocales: ["en-US"] };
  let download = { status: "success" as ModelDownload["status"], delayMs: 1500 };

  function close() {
    if (!isListening) return;
    isListening = false;
    heard = "";
    emit("audioend", null);
    emit("end", null);
  }

  async function say(sentence: string, { unfinished = false } = {}) {
    const mine = session;
    const words = sentence.split(" ");
    isSpeaking = true;
    for (let count = 1; count <= words.length && isListening && mine === session; count++) {
      heard = words.slice(0, count).join(" ");
      emit("result", { results: [{ transcript: heard }], isFinal: false });
      await wait(WORD_MS / pace);
    }
    isSpeaking = false;
    if (unfinished || !isListening || mine !== session) return;
    heard = "";
    emit("result", { results: [{ transcript: sentence }], isFinal: true });
  }

  async function converse(mine: number) {
    while (isListening && mine === session) {
      await wait(PAUSE_MS / pace);
      if (!talks || isSpeaking || !isListening || mine !== session) continue;
      await say(ROOM_TALK[line++ % ROOM_TALK.length] ?? "");
    }
  }

  async function measureVolume(mine: number) {
    while (isListening && mine === session) {
      emit("volumechange", { value: isSpeaking ? 3 + Math.random() * 6 : Math.random() * 0.8 });
      await wait(VOLUME_MS);
    }
  }

  function fail(error: RecogniserErrorCode) {
    emit("error", { error, message: `The room plays "${error}".` });
    close();
  }

  /** As a phone does: the call itself fails, nothing else happens. */
  function refuse(command: Command) {
    if (refused.delete(command)) throw new Error(`The recogniser refused to ${command}.`);
  }

  if (HAS_PHONE_CONTROLS) {
    exposeControls("room", {
      talk: (on) => {
        talks = on;
      },
      pace: (factor) => {
        pace = factor;
      },
      say,
      silence: () => fail("no-speech"),
      noise: (level) => emit("volumechange", { value: level }),
      fail,
      end: close,
      emit,
      isListening: () => isListening,
      starts,
      failNext: (command) => void refused.add(command),
      services: (packages, supported) => {
        services = packages;
        locales = supported ?? locales;
      },
      download: (status, delayMs = 0) => {
        download = { status, delayMs };
      },
    });
  }

  return {
    async start(options) {
      refuse("start");
      starts.push(options);
      const mine = ++session;
      await wait(START_MS);
      if (mine !== session) return;
      isListening = true;
      emit("audiostart", null);
      void converse(mine);
      void measureVolume(mine);
    },
    async stop() {
      refuse("stop");
      await wait(START_MS);
      if (isListening && heard) emit("result", { results: [{ transcript: heard }], isFinal: true });
      close();
    },
    async abort() {
      refuse("abort");
      // A start that is still on its way opens no microphone any more.
      session++;
      if (isListening) fail("aborted");
    },
    addListener: (event, listener) => listeners[event].add(listener),
    supportsOnDeviceRecognition: () => true,
    getRecognitionServices: () => services,
    getSupportedLocales: async () => locales,
    async downloadOfflineModel({ locale }) {
      const { status, delayMs } = download;
      await wait(delayMs);
      if (status === "success")
        locales = { ...locales, installedLocales: [...locales.installedLocales, locale] };
      return { status };
    },
  };
}
