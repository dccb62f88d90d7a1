import { t } from "@lingui/core/macro";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import {
  type RecogniserEvent,
  type RecogniserEvents,
  type RecognitionOptions,
  speechRecogniser,
} from "#/src/platform/speech-recogniser";
import type { LiveTranscribeSessionStore } from "../session/session-store";
import type { OnlineNetworkStatus } from "./online-network-status";
import {
  createRecognitionSetup,
  OFFLINE_MODEL_TOAST,
  type RecognitionSetup,
  type SharedState,
} from "./recognition-setup";

const TRANSCRIPTION_OPTIONS = {
  interimResults: true,
  maxAlternatives: 1,
  continuous: true,
  addsPunctuation: true,
  requiresOnDevice: true,
  volumeEvents: { enabled: true, intervalMs: 100 },
} satisfies Omit<RecognitionOptions, "lang">;

const START_ERROR_TOAST = "lt-start-error";
const TOAST_MS = 6000;
const ABORT_ERROR_MS = 1000;
/** A started recogniser that hasn't opened the microphone by then won't. */
const AUDIO_LIMIT_MS = 5000;
/** One that is busy with the sentence before is free again by then. */
const BUSY_MS = 1000;
/** A session that was stopped has ended by then, or there was none. */
const END_LIMIT_MS = 2000;
/** Between two sessions the screen goes on saying that it listens for as long. */
const GAP_MS = 1000;
/** A session that ends sooner, without a word, is one of a recogniser that doesn't work. */
const EARLY_END_MS = 1000;
const MAX_EARLY_ENDS = 3;

const LANGUAGE_REJECTED = {
  error: "language-not-supported",
  message: "Selected language is not supported by the speech recognizer.",
};

const logger = getLogger("live-transcribe");

export const normalizeVolume = (value: unknown): number =>
  typeof value === "number" && Number.isFinite(value) ? Math.min(Math.max(value / 10, 0), 1) : 0;

const createTranscriptionOptions = (
  lang: string,
  { onDevice, servicePackage }: RecognitionSetup,
): RecognitionOptions => ({ ...TRANSCRIPTION_OPTIONS, lang, requiresOnDevice: onDevice, servicePackage });

interface Start {
  setup?: RecognitionSetup;
  generation?: number;
  locale?: string;
}

interface EngineParts {
  session: LiveTranscribeSessionStore;
  network: OnlineNetworkStatus;
  isMountedRef: SharedState["isMountedRef"];
  locale: string;
}

/** Keeps the recogniser listening for as long as the user wants to read, whatever it does in between. */
export function createSpeechRecognitionEngine({ session, network, isMountedRef, locale }: EngineParts) {
  const { actions } = session.getState();
  const shared: SharedState = { startGeneration: 0, onlineFallbackActive: false, isMountedRef };
  const setups = createRecognitionSetup(shared);

  let currentLocale = locale;
  let languageRecoveryAttempted = false;
  let clearRestartPending = false;
  let resumeAfterClearRestart = false;
  let expectedEndReason: "pause" | "clear-restart" | undefined;
  let expectingAbortError = false;
  let abortTimer: ReturnType<typeof setTimeout> | undefined;
  let clearTimer: ReturnType<typeof setTimeout> | undefined;
  let gapTimer: ReturnType<typeof setTimeout> | undefined;
  let audioTimer: ReturnType<typeof setTimeout> | undefined;
  /** A session is on its way: an end that comes now is that of the one before. */
  let isStarting = false;
  let listeningSince = 0;
  let hasHeard = false;
  let earlyEnds = 0;

  const isTranscribing = () => session.getState().isTranscribing;
  const isClearing = () =>
    clearRestartPending && resumeAfterClearRestart && expectedEndReason === "clear-restart";
  const nextGeneration = () => ++shared.startGeneration;
  const dismissDownload = () => toast.dismiss(OFFLINE_MODEL_TOAST);

  function showStartError() {
    if (!isMountedRef.current) return;
    toast.error(t`Live Transcribe couldn't start. Try again.`, {
      id: START_ERROR_TOAST,
      duration: TOAST_MS,
    });
  }

  function clearExpectedAbortError() {
    expectingAbortError = false;
    clearTimeout(abortTimer);
  }

  function markExpectedAbortError() {
    clearExpectedAbortError();
    expectingAbortError = true;
    abortTimer = setTimeout(clearExpectedAbortError, ABORT_ERROR_MS);
  }

  /** Answers with the failure instead of throwing it. */
  async function command(name: "stop" | "abort", message: string, onError?: () => void): Promise<unknown> {
    try {
      await speechRecogniser[name]();
    } catch (error) {
      logger.error(message, { error });
      onError?.();
      return error;
    }
  }
  const stopNativeRecognition = (message: string, onError?: () => void) => command("stop", message, onError);
  const abortNativeRecognition = (message: string) => {
    markExpectedAbortError();
    return command("abort", message, clearExpectedAbortError);
  };

  function endTranscription(how: "pauseTranscription" | "stopTranscription") {
    nextGeneration();
    isStarting = false;
    clearTimeout(audioTimer);
    dismissDownload();
    actions[how]();
  }

  function handleRecognitionStartFailure(message: string, error: unknown) {
    if (network.handleOnlineStartFailure()) {
      endTranscription("pauseTranscription");
      logger.warn(message, { error });
      return;
    }
    endTranscription("stopTranscription");
    showStartError();
    logger.error(message, { error });
  }

  function stopAfterRecognizerFailure() {
    if (!isTranscribing()) return;
    endTranscription("stopTranscription");
    showStartError();
  }

  const warnOfError = ({ error, message, code }: RecogniserEvents["error"]) =>
    logger.warn(`speech recognition error [${error}]: ${message}`, {
      speechRecognitionError: error,
      speechRecognitionMessage: message,
      ...(code !== undefined && { speechRecognitionNativeCode: code }),
    });

  /** For a start that opens no microphone. */
  function restartUnlessHeard(delay: number) {
    clearTimeout(audioTimer);
    audioTimer = setTimeout(() => {
      isStarting = false;
      listeningSince = Date.now();
      hasHeard = false;
      resumeListening();
    }, delay);
  }

  async function startRecognition({
    setup,
    generation = shared.startGeneration,
    locale: lang = currentLocale,
  }: Start = {}): Promise<void> {
    isStarting = true;
    const chosen = setup ?? (await setups.ensureAndroidRecognitionSetup(lang));
    if (generation !== shared.startGeneration || !isMountedRef.current || !isTranscribing()) return;
    network.markStarted(chosen);
    restartUnlessHeard(AUDIO_LIMIT_MS);
    await speechRecogniser.start(createTranscriptionOptions(lang, chosen));
  }

  const startOr = (message: string, start?: Start) =>
    startRecognition(start).catch((error: unknown) => handleRecognitionStartFailure(message, error));

  const restartAfterSilence = () => startOr("failed to restart live transcribe after silence");

  /** Some recognisers end after each utterance, or when another app wants the microphone for a moment. */
  function resumeListening() {
    actions.finalizeTrailingInterim();
    const wasEarly = !hasHeard && Date.now() - listeningSince < EARLY_END_MS;
    earlyEnds = wasEarly ? earlyEnds + 1 : 0;
    if (earlyEnds <= MAX_EARLY_ENDS) return void restartAfterSilence();
    earlyEnds = 0;
    logger.warn("speech recognition: ends as soon as it starts");
    stopAfterRecognizerFailure();
  }

  async function recoverFromLanguageNotSupported(): Promise<void> {
    const lang = currentLocale;
    const generation = shared.startGeneration;
    const goOnline = () => {
      shared.onlineFallbackActive = true;
      return startRecognition({ setup: setups.settleOnline(lang), generation, locale: lang });
    };
    if (languageRecoveryAttempted) {
      if (shared.onlineFallbackActive) {
        warnOfError(LANGUAGE_REJECTED);
        return stopAfterRecognizerFailure();
      }
      setups.showOfflineModelFallbackToast();
      return goOnline();
    }
    languageRecoveryAttempted = true;
    isStarting = true;
    const failure = await abortNativeRecognition("failed to abort live transcribe for language recovery");
    if (failure) throw failure;
    if (setups.hasFailedOffline(lang)) {
      setups.showOfflineModelFallbackToast();
      return goOnline();
    }
    const outcome = await setups.downloadOfflineModel(lang, { startGeneration: generation });
    if (outcome === "failure") return goOnline();
    if (outcome === "success" && generation === shared.startGeneration)
      return startRecognition({ setup: setups.settleOnDevice(lang), generation, locale: lang });
  }

  function handleLanguageNotSupported() {
    if (network.handleLanguageNotSupported()) {
      endTranscription("pauseTranscription");
      warnOfError(LANGUAGE_REJECTED);
      return;
    }
    recoverFromLanguageNotSupported().catch((error: unknown) =>
      handleRecognitionStartFailure("failed to recover live transcribe recognition", error),
    );
  }

  function handleError(event: RecogniserEvents["error"]) {
    const { error } = event;
    const ignore = (what: string) => logger.debug(`speech recognition: ignored ${what}`);
    switch (error) {
      case "no-speech":
      case "speech-timeout":
        if (isClearing()) return ignore("silence error during clear restart");
        actions.finalizeTrailingInterim();
        if (isTranscribing()) void restartAfterSilence();
        return;
      case "busy":
      case "too-many-requests":
        if (isClearing()) return ignore(`${error} error during clear restart`);
        if (!isTranscribing()) return ignore(`${error} error after stop`);
        warnOfError(event);
        isStarting = true;
        return restartUnlessHeard(BUSY_MS);
      case "language-not-supported":
        return handleLanguageNotSupported();
      case "network":
      case "audio-capture":
      case "service-not-allowed":
        if (isClearing()) return ignore(`${error} error during clear restart`);
        if (error === "network" && network.handleNetworkError()) return;
        break;
      case "aborted":
        if (expectingAbortError || !isTranscribing()) {
          clearExpectedAbortError();
          return ignore("expected abort");
        }
        break;
      case "client":
        if (isClearing()) return ignore("client error during clear restart");
        if (!isTranscribing()) return ignore("client error after stop");
    }
    warnOfError(event);
    stopAfterRecognizerFailure();
  }

  function finishClearRestart() {
    clearTimeout(clearTimer);
    const resumes = resumeAfterClearRestart;
    clearRestartPending = false;
    resumeAfterClearRestart = false;
    actions.resetActiveTranscriptionId();
    if (!resumes) return;
    const generation = nextGeneration();
    actions.startTranscription();
    languageRecoveryAttempted = false;
    shared.onlineFallbackActive = false;
    void startOr("failed to restart live transcribe after clear", { generation });
  }

  function handleEnd() {
    const reason = expectedEndReason;
    expectedEndReason = undefined;
    const told = { pause: "session paused", "clear-restart": "session restarting after clear" };
    logger.debug(`speech recognition: ${reason ? told[reason] : "session ended"}`);
    clearTimeout(gapTimer);
    gapTimer = setTimeout(() => actions.setListening(false), GAP_MS);
    if (!isMountedRef.current) return;
    if (clearRestartPending) return finishClearRestart();
    if (reason || isStarting || !isTranscribing()) return;
    if (network.handleSessionEnd()) {
      endTranscription("pauseTranscription");
      logger.warn("speech recognition: paused after network loss ended the session");
      return;
    }
    resumeListening();
  }

  function handleAudioStart() {
    isStarting = false;
    listeningSince = Date.now();
    hasHeard = false;
    clearTimeout(audioTimer);
    clearTimeout(gapTimer);
    clearExpectedAbortError();
    actions.setListening(true);
    logger.debug("speech recognition: audio capture started");
  }

  function handleResult({ results, isFinal }: RecogniserEvents["result"]) {
    const text = results[0]?.transcript ?? "";
    if (text) hasHeard = true;
    network.handleResult(text);
    actions.handleTranscriptionSegment(text, isFinal);
  }

  const handlers: { [Event in RecogniserEvent]: (payload: RecogniserEvents[Event]) => void } = {
    result: handleResult,
    volumechange: ({ value }) => actions.setAudioLevel(normalizeVolume(value)),
    error: handleError,
    audiostart: handleAudioStart,
    audioend: () => logger.debug("speech recognition: audio capture ended"),
    end: handleEnd,
  };

  function rollbackClearRestart() {
    if (!clearRestartPending) return;
    clearTimeout(clearTimer);
    clearRestartPending = false;
    resumeAfterClearRestart = false;
    actions.resetActiveTranscriptionId();
    actions.stopTranscription();
  }

  function dispose() {
    isMountedRef.current = false;
    clearRestartPending = false;
    resumeAfterClearRestart = false;
    clearExpectedAbortError();
    for (const timer of [clearTimer, gapTimer, audioTimer]) clearTimeout(timer);
    dismissDownload();
    toast.dismiss(START_ERROR_TOAST);
    network.reset();
    nextGeneration();
    const wasTranscribing = isTranscribing();
    if (wasTranscribing) logger.debug("speech recognition: session dismissed");
    expectedEndReason = undefined;
    actions.stopTranscription();
    if (wasTranscribing) void stopNativeRecognition("failed to stop live transcribe on dismiss");
  }

  return {
    /** Returns how to stop listening for good. */
    mount() {
      isMountedRef.current = true;
      const subscriptions = (Object.keys(handlers) as RecogniserEvent[]).map((event) =>
        speechRecogniser.addListener(event, handlers[event] as (payload: unknown) => void),
      );
      return () => {
        for (const subscription of subscriptions) subscription.remove();
        dispose();
      };
    },

    async start() {
      if (clearRestartPending) return;
      const generation = nextGeneration();
      // However the last session ended, what was read of it stays.
      actions.finalizeTrailingInterim();
      actions.startTranscription();
      languageRecoveryAttempted = false;
      shared.onlineFallbackActive = false;
      earlyEnds = 0;
      network.reset();
      try {
        await startRecognition({ generation });
      } catch (error) {
        handleRecognitionStartFailure("failed to start live transcribe recognition", error);
        throw error;
      }
    },

    stop() {
      const wasClearing = clearRestartPending;
      clearTimeout(clearTimer);
      clearRestartPending = false;
      resumeAfterClearRestart = false;
      actions.finalizeTrailingInterim();
      if (wasClearing) actions.resetActiveTranscriptionId();
      endTranscription("stopTranscription");
      network.reset();
      void abortNativeRecognition("failed to stop live transcribe recognition");
    },

    pause() {
      resumeAfterClearRestart = false;
      endTranscription("pauseTranscription");
      expectedEndReason = "pause";
      toast.dismiss(START_ERROR_TOAST);
      network.reset();
      void stopNativeRecognition("failed to pause live transcribe recognition");
    },

    /** The recogniser forgets the sentence whose beginning was cleared. */
    restartAfterClear() {
      clearRestartPending = true;
      resumeAfterClearRestart = true;
      nextGeneration();
      dismissDownload();
      actions.startTranscription();
      actions.setAudioLevel(0);
      expectedEndReason = "clear-restart";
      network.reset();
      clearTimeout(clearTimer);
      clearTimer = setTimeout(finishClearRestart, END_LIMIT_MS);
      void stopNativeRecognition("failed to restart live transcribe after clear", rollbackClearRestart);
    },

    async setLocale(next: string) {
      if (next === currentLocale) return;
      currentLocale = next;
      setups.changeLocale(next);
      network.reset();
      if (!isTranscribing()) return;
      const generation = nextGeneration();
      actions.finalizeTrailingInterim();
      languageRecoveryAttempted = false;
      shared.onlineFallbackActive = false;
      isStarting = true;
      dismissDownload();
      const message = "failed to restart live transcribe for locale change";
      const failure = await abortNativeRecognition("failed to abort live transcribe for locale change");
      if (failure) handleRecognitionStartFailure(message, failure);
      else await startOr(message, { generation, locale: next });
    },
  };
}
