import type { Subscription } from "../subscription";

export interface RecognitionOptions {
  lang: string;
  interimResults: boolean;
  maxAlternatives: number;
  /** Listens on across utterances. */
  continuous: boolean;
  addsPunctuation: boolean;
  /** With the language's offline model; else over the network. */
  requiresOnDevice: boolean;
  /** The system's default service without it. */
  servicePackage?: string;
  volumeEvents: { enabled: boolean; intervalMs: number };
}

export type RecogniserErrorCode =
  | "no-speech"
  | "speech-timeout"
  | "language-not-supported"
  | "network"
  | "audio-capture"
  | "service-not-allowed"
  | "aborted"
  | "client"
  // Services report codes of their own.
  | (string & {});

export interface RecogniserEvents {
  /** Each interim result holds the whole text of its utterance so far. */
  result: { results: { transcript: string }[]; isFinal: boolean };
  /** Below 0 nothing is heard; 10 is loud. */
  volumechange: { value: number };
  error: { error: RecogniserErrorCode; message: string; code?: number };
  audiostart: null;
  audioend: null;
  end: null;
}

export type RecogniserEvent = keyof RecogniserEvents;

export interface SupportedLocales {
  locales: string[];
  /** Those whose offline model is on the phone. */
  installedLocales: string[];
}

/** Any status but the first two is a failure. */
export type ModelDownload = { status: "success" | "cancelled" | "failed" };

export interface SpeechRecogniser {
  start(options: RecognitionOptions): Promise<void>;
  /** What was said still comes as a result, then "end". */
  stop(): Promise<void>;
  /** Ends at once; an "aborted" error may come before "end". */
  abort(): Promise<void>;
  addListener<Event extends RecogniserEvent>(
    event: Event,
    listener: (payload: RecogniserEvents[Event]) => void,
  ): Subscription;
  supportsOnDeviceRecognition(): boolean;
  getRecognitionServices(): string[];
  getSupportedLocales(options: { servicePackage?: string }): Promise<SupportedLocales>;
  downloadOfflineModel(options: { locale: string }): Promise<ModelDownload>;
}
