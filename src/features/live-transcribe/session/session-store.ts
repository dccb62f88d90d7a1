import { createStore } from "zustand";
import { randomUUID } from "#/src/platform/random-uuid";

/** One utterance, as the recogniser reports it. */
export interface LiveTranscribeSegment {
  uid: string;
  text: string;
  /** In epoch milliseconds: when its first words came. */
  createdAt: number;
  /** False while the recogniser may still revise the text. */
  isFinal: boolean;
}

export interface LiveTranscribeSessionActions {
  startTranscription(): void;
  pauseTranscription(): void;
  stopTranscription(): void;
  clearTranscription(): void;
  /** Drops what still comes of an utterance that was cleared in its middle. */
  ignoreTranscriptionId(uid: string): void;
  resetActiveTranscriptionId(): void;
  handleTranscriptionSegment(text: string, isFinal: boolean): void;
  /** Makes the unfinished last segment final, so that the recogniser no longer changes it. */
  finalizeTrailingInterim(): void;
  toggleFlip(): void;
  setTypedText(text: string): void;
  clearUserInput(): void;
  undoClear(): void;
  setAudioLevel(level: number): void;
  setListening(isListening: boolean): void;
}

export interface LiveTranscribeSessionState {
  /** Oldest first; a new list at every change of a text. Only the last segment can be unfinished. */
  transcription: readonly LiveTranscribeSegment[];
  /** The segment that the recogniser is still revising. */
  activeTranscriptionId: string | null;
  ignoredTranscriptionId: string | null;
  /** Recognition runs or is on its way. */
  isTranscribing: boolean;
  /** The microphone is open: only then may the screen say that it listens. */
  isListening: boolean;
  isFlipped: boolean;
  typedText: string;
  lastClearedTypedText: string | null;
  /** From 0 to 1. */
  audioLevel: number;
  actions: LiveTranscribeSessionActions;
}

type Transcription = Pick<LiveTranscribeSessionState, "transcription" | "activeTranscriptionId">;

/** From the end, where the segment in question stands. */
function findOpenSegment(segments: readonly LiveTranscribeSegment[], uid: string): number {
  for (let index = segments.length - 1; index >= 0; index--) {
    const segment = segments[index];
    if (segment?.uid === uid) return segment.isFinal ? -1 : index;
  }
  return -1;
}

function revise(
  segments: readonly LiveTranscribeSegment[],
  index: number,
  changes: Partial<LiveTranscribeSegment>,
): readonly LiveTranscribeSegment[] {
  const segment = segments[index];
  if (!segment) return segments;
  const revised = segments.slice();
  revised[index] = { ...segment, ...changes };
  return revised;
}

function mergeResult(state: LiveTranscribeSessionState, text: string, isFinal: boolean) {
  const { transcription, activeTranscriptionId: active, ignoredTranscriptionId: ignored } = state;
  if (active !== null && active === ignored)
    return isFinal ? { activeTranscriptionId: null, ignoredTranscriptionId: null } : state;

  const activeIndex = active === null ? -1 : findOpenSegment(transcription, active);
  if (text === "") {
    if (!isFinal || active === null) return state;
    return {
      transcription: revise(transcription, activeIndex, { isFinal }),
      activeTranscriptionId: null,
    };
  }

  const last = transcription.length - 1;
  const index = activeIndex === -1 && transcription[last]?.isFinal === false ? last : activeIndex;
  const next =
    index === -1
      ? [...transcription, { uid: randomUUID(), text, createdAt: Date.now(), isFinal }]
      : revise(transcription, index, { text, isFinal });
  const uid = next[index === -1 ? last + 1 : index]?.uid ?? null;
  return { transcription: next, activeTranscriptionId: isFinal ? null : uid } satisfies Transcription;
}

const SILENT = { isTranscribing: false, isListening: false, audioLevel: 0 };

/** Everything of one visit that lives in memory alone. */
export const createLiveTranscribeSessionStore = () =>
  createStore<LiveTranscribeSessionState>()((set) => ({
    transcription: [],
    activeTranscriptionId: null,
    ignoredTranscriptionId: null,
    isTranscribing: false,
    isListening: false,
    isFlipped: false,
    typedText: "",
    lastClearedTypedText: null,
    audioLevel: 0,
    actions: {
      startTranscription: () => set({ isTranscribing: true }),
      pauseTranscription: () => set(SILENT),
      stopTranscription: () => set(SILENT),
      clearTranscription: () => set({ transcription: [] }),
      ignoreTranscriptionId: (ignoredTranscriptionId) => set({ ignoredTranscriptionId }),
      resetActiveTranscriptionId: () => set({ activeTranscriptionId: null, ignoredTranscriptionId: null }),
      handleTranscriptionSegment: (text, isFinal) => set((state) => mergeResult(state, text, isFinal)),
      finalizeTrailingInterim: () =>
        set((state) => {
          const { transcription, activeTranscriptionId: active, ignoredTranscriptionId: ignored } = state;
          if (active === null || active === ignored) return state;
          const index = findOpenSegment(transcription, active);
          return {
            transcription: revise(transcription, index, { isFinal: true }),
            activeTranscriptionId: null,
          };
        }),
      toggleFlip: () => set(({ isFlipped }) => ({ isFlipped: !isFlipped })),
      setTypedText: (typedText) => set({ typedText }),
      clearUserInput: () =>
        set((state) => (state.typedText ? { lastClearedTypedText: state.typedText, typedText: "" } : state)),
      undoClear: () =>
        set((state) =>
          state.lastClearedTypedText === null
            ? state
            : { typedText: state.lastClearedTypedText, lastClearedTypedText: null },
        ),
      setAudioLevel: (audioLevel) => set({ audioLevel }),
      setListening: (isListening) => set({ isListening }),
    },
  }));

export type LiveTranscribeSessionStore = ReturnType<typeof createLiveTranscribeSessionStore>;
