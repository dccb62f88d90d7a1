/*
 * Runs the speech recogniser and turns its events into actions on the session store. Methods such
 * as pause and restartAfterClear change the store, raise a generation number and then command the
 * recogniser, whose events come back through one table of handlers. An end that nobody asked for
 * leads to a restart while the store says isTranscribing, so one stretch of listening can span
 * several native sessions. isStarting, expectedEndReason and leftoversExpectedUntil tell which
 * session a late event belongs to, so they must be set before the command that brings the event
 * about. A start that waited for its setup compares generations and gives up if a newer action has
 * come.
 */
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
import { createDeadlines } from "./deadlines";
import { createEarlyEnds } from "./early-ends";
import { createLanguageRecovery, type Start } from "./language-recovery";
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
/** How long an aborted session may still report words and its end. */
const LEFTOVERS_MS = 1000;
/** A started recogniser that hasn't opened the microphone by then won't. */
const AUDIO_LIMIT_MS = 5000;
/** A recogniser that is busy with the last sentence is free again after this time. */
const BUSY_MS = 1000;
/** After this time, a session that was stopped has ended, or there was none. */
const END_LIMIT_MS = 2000;
/** How long the screen still says that it listens between the end of one session and the start of the next. */
const GAP_MS = 1000;

const LANGUAGE_REJECTED = {
  error: "language-not-supported",
  message: "Selected language is not supported by the speech recognizer.",
};

/** Why a session ends that the engine itself has stopped. */
type EndReason = "pause" | "clear-restart" | "pause-after-clear";

const END_LOGS: Record<EndReason | "none", string> = {
  pause: "session paused",
  "clear-restart": "session restarting after clear",
  "pause-after-clear": "session paused",
  none: "session ended",
};

const logger = getLogger("live-transcribe");

/**
 * Divides by ten and clamps to the store's range of 0 to 1: 5 gives 0.5, 12 gives 1 and -2 gives
 * 0. NaN, infinities and values that aren't numbers give 0.
 */
export const normalizeVolume = (value: unknown): number =>
  typeof value === "number" && Number.isFinite(value) ? Math.min(Math.max(value / 10, 0), 1) : 0;

const createTranscriptionOptions = (
  lang: string,
  { onDevice, servicePackage }: RecognitionSetup,
): RecognitionOptions => ({ ...TRANSCRIPTION_OPTIONS, lang, requiresOnDevice: onDevice, servicePackage });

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

  const deadlines = createDeadlines<"audio" | "gap" | "clear">();
  const earlyEnds = createEarlyEnds();

  let currentLocale = locale;
  // Set before the stop is sent and read in handleEnd. The two clear reasons are taken back by
  // forgetClear; undefined means that an end comes unasked.
  let expectedEndReason: EndReason | undefined;
  // In epoch milliseconds. Before this moment results are dropped and an aborted error counts as
  // the engine's own doing: an abort at 10,000 sets it to 11,000.
  let leftoversExpectedUntil = 0;
  /** A session is on its way: an end that comes now is that of the one before. */
  let isStarting = false;

  const isTranscribing = () => session.getState().isTranscribing;
  const isClearing = () => expectedEndReason === "clear-restart";
  const isClearPending = () => isClearing() || expectedEndReason === "pause-after-clear";
  const nextGeneration = () => ++shared.startGeneration;
  const dismissDownload = () => toast.dismiss(OFFLINE_MODEL_TOAST);

  function showStartError() {
    if (!isMountedRef.current) return;
    toast.error(t`Live Transcribe couldn't start. Try again.`, {
      id: START_ERROR_TOAST,
      duration: TOAST_MS,
    });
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
  const expectLeftoversFor = (ms: number) => {
    leftoversExpectedUntil = Date.now() + ms;
  };
  const abortNativeRecognition = (message: string) => {
    // The window opens before the command, as leftovers may arrive while it is awaited. If the
    // abort fails, the window closes at once so that words count again.
    expectLeftoversFor(LEFTOVERS_MS);
    return command("abort", message, () => expectLeftoversFor(0));
  };

  // Voids a pending start and its audio deadline before the store goes silent, so neither can
  // bring the recogniser back afterwards. expectedEndReason is left to the caller.
  function endTranscription(how: "pauseTranscription" | "stopTranscription") {
    nextGeneration();
    isStarting = false;
    deadlines.drop("audio");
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

  /** Restarts a recogniser that hasn't opened the microphone after `delay`. */
  function restartUnlessHeard(delay: number) {
    // The silent attempt is booked as a start and then handled as an end, so the early-end check
    // in resumeListening decides whether to try again. handleAudioStart and endTranscription drop
    // this deadline.
    deadlines.set("audio", delay, () => {
      isStarting = false;
      earlyEnds.noteStart();
      resumeListening();
    });
  }

  async function startRecognition({
    setup,
    generation = shared.startGeneration,
    locale: lang = currentLocale,
  }: Start = {}): Promise<void> {
    // Raised before the wait for a setup, so that an end or a late result of the old session is
    // ignored in the meantime.
    isStarting = true;
    const chosen = setup ?? (await setups.ensureAndroidRecognitionSetup(lang));
    // A pause, stop, clear or change of language during the wait has raised the generation: with 4
    // at the call and 5 now, this start gives up and leaves the recogniser alone.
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
    // Closes the sentence first: otherwise the first words of the next session would overwrite it,
    // as the store revises its active segment.
    actions.finalizeTrailingInterim();
    if (earlyEnds.noteEnd()) return void restartAfterSilence();
    earlyEnds.reset();
    logger.warn("speech recognition: ends as soon as it starts");
    stopAfterRecognizerFailure();
  }

  const recovery = createLanguageRecovery({
    shared,
    setups,
    startRecognition,
    abort: () => abortNativeRecognition("failed to abort live transcribe for language recovery"),
    giveUp() {
      warnOfError(LANGUAGE_REJECTED);
      stopAfterRecognizerFailure();
    },
  });

  function handleLanguageNotSupported() {
    if (network.handleLanguageNotSupported()) {
      endTranscription("pauseTranscription");
      warnOfError(LANGUAGE_REJECTED);
      return;
    }
    isStarting = true;
    recovery
      .recoverFromLanguageNotSupported(currentLocale)
      .catch((error: unknown) =>
        handleRecognitionStartFailure("failed to recover live transcribe recognition", error),
      );
  }

  // A case that returns has dealt with the error. One that reaches the end of the switch is logged
  // and stops transcription with a toast. During a clear restart several errors are ignored,
  // because the old session is to end anyway.
  function handleError(event: RecogniserEvents["error"]) {
    const { error } = event;
    const ignore = (what: string) => logger.debug(`speech recognition: ignored ${what}`);
    switch (error) {
      case "no-speech":
      case "speech-timeout":
        if (isClearing()) return ignore("silence error during clear restart");
        actions.finalizeTrailingInterim();
        // Silence is no failure, so this skips the early-end check. isStarting is up once the call
        // returns, so an end event that follows the error doesn't start a second session.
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
        // One abort uses up the window: setting it to now lets the words of the next session
        // count, and a second abort while transcribing is a failure.
        if (Date.now() < leftoversExpectedUntil || !isTranscribing()) {
          expectLeftoversFor(0);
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

  /** From here on results count again: those of the cleared sentence were ignored. */
  function forgetClear() {
    if (!isClearPending()) return;
    deadlines.drop("clear");
    expectedEndReason = undefined;
    actions.resetActiveTranscriptionId();
  }

  function finishClearRestart() {
    // Read before forgetClear erases it. The end event or the clear deadline gets here, whichever
    // is first; after a pause the reason is pause-after-clear and nothing restarts.
    const resumes = isClearing();
    forgetClear();
    if (!resumes) return;
    const generation = nextGeneration();
    actions.startTranscription();
    recovery.reset();
    void startOr("failed to restart live transcribe after clear", { generation });
  }

  function handleEnd() {
    const reason = expectedEndReason;
    logger.debug(`speech recognition: ${END_LOGS[reason ?? "none"]}`);
    // Delayed so that a quick restart doesn't make the screen flicker: audio that starts 400 ms
    // later drops this deadline and listening stays true.
    deadlines.set("gap", GAP_MS, () => actions.setListening(false));
    if (isClearPending()) return finishClearRestart();
    expectedEndReason = undefined;
    if (reason || !isMountedRef.current || isStarting || !isTranscribing()) return;
    if (network.handleSessionEnd()) {
      endTranscription("pauseTranscription");
      logger.warn("speech recognition: paused after network loss ended the session");
      return;
    }
    resumeListening();
  }

  // Open audio shows that the new session runs, so results count from here on and the audio and
  // gap deadlines have no more use.
  function handleAudioStart() {
    isStarting = false;
    earlyEnds.noteStart();
    deadlines.drop("audio", "gap");
    expectLeftoversFor(0);
    actions.setListening(true);
    logger.debug("speech recognition: audio capture started");
  }

  function handleResult({ results, isFinal }: RecogniserEvents["result"]) {
    // A late result of an ended session: its sentence is finished already, and would be written a second time.
    if (isStarting || Date.now() < leftoversExpectedUntil) return;
    // Empty text is passed on too: a final empty result makes the store close its active segment.
    // It doesn't count as a word for earlyEnds.
    const text = results[0]?.transcript ?? "";
    if (text) earlyEnds.noteWord();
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
    // If the end or the deadline has finished the clear already, a new session is starting, and a
    // late failure of the stop must not end it.
    if (!isClearPending()) return;
    forgetClear();
    actions.stopTranscription();
  }

  function dispose() {
    isMountedRef.current = false;
    expectedEndReason = undefined;
    deadlines.dropAll();
    dismissDownload();
    toast.dismiss(START_ERROR_TOAST);
    network.reset();
    nextGeneration();
    const wasTranscribing = isTranscribing();
    if (wasTranscribing) logger.debug("speech recognition: session dismissed");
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
        // Listeners go first, so that the end caused by dispose no longer reaches handleEnd.
        for (const subscription of subscriptions) subscription.remove();
        dispose();
      };
    },

    async start() {
      // The cleared session is still ending: a start now, after a clear and a pause, turns the
      // reason back and finishClearRestart does the starting.
      if (isClearPending()) {
        expectedEndReason = "clear-restart";
        return;
      }
      // The last pause may have found no session to end, and its reason would still be set.
      expectedEndReason = undefined;
      const generation = nextGeneration();
      // The text of the last session stays, however that session ended.
      actions.finalizeTrailingInterim();
      actions.startTranscription();
      recovery.reset();
      earlyEnds.reset();
      network.reset();
      try {
        await startRecognition({ generation });
      } catch (error) {
        handleRecognitionStartFailure("failed to start live transcribe recognition", error);
        throw error;
      }
    },

    stop() {
      // Has to come before forgetClear, which resets the active id that tells
      // finalizeTrailingInterim what to close.
      actions.finalizeTrailingInterim();
      forgetClear();
      endTranscription("stopTranscription");
      network.reset();
      void abortNativeRecognition("failed to stop live transcribe recognition");
    },

    // Uses stop and not abort, and opens no window for leftovers, so the last words may still be
    // written after the pause. A pending clear keeps a reason of its own, or handleEnd wouldn't
    // release the ignored segment.
    pause() {
      endTranscription("pauseTranscription");
      expectedEndReason = isClearPending() ? "pause-after-clear" : "pause";
      toast.dismiss(START_ERROR_TOAST);
      network.reset();
      void stopNativeRecognition("failed to pause live transcribe recognition");
    },

    /** The recogniser forgets the sentence whose beginning was cleared. */
    restartAfterClear() {
      nextGeneration();
      dismissDownload();
      actions.startTranscription();
      actions.setAudioLevel(0);
      // Set before the stop, whose end event may come before the command returns. If no end comes
      // within END_LIMIT_MS, the deadline goes on without it.
      expectedEndReason = "clear-restart";
      network.reset();
      deadlines.set("clear", END_LIMIT_MS, finishClearRestart);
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
      recovery.reset();
      // Without this, handleEnd would take the end of the aborted session for an unasked one and
      // restart too.
      isStarting = true;
      dismissDownload();
      const message = "failed to restart live transcribe for locale change";
      const failure = await abortNativeRecognition("failed to abort live transcribe for locale change");
      if (failure) handleRecognitionStartFailure(message, failure);
      else await startOr(message, { generation, locale: next });
    },
  };
}
