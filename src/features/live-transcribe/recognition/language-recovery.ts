import type { createRecognitionSetup, RecognitionSetup, SharedState } from "./recognition-setup";

export interface Start {
  setup?: RecognitionSetup;
  generation?: number;
  locale?: string;
}

interface RecoveryParts {
  shared: SharedState;
  setups: ReturnType<typeof createRecognitionSetup>;
  startRecognition(start: Start): Promise<void>;
  /** Answers with the failure instead of throwing it. */
  abort(): Promise<unknown>;
  giveUp(): void;
}

/** What a start still tries with a language that the recogniser rejects: its offline model first, then the network. */
export function createLanguageRecovery({ shared, setups, startRecognition, abort, giveUp }: RecoveryParts) {
  let languageRecoveryAttempted = false;

  return {
    /** A new start may try it all again. */
    reset() {
      languageRecoveryAttempted = false;
      shared.onlineFallbackActive = false;
    },

    async recoverFromLanguageNotSupported(locale: string): Promise<void> {
      const generation = shared.startGeneration;
      const goOnline = () => {
        shared.onlineFallbackActive = true;
        return startRecognition({ setup: setups.settleOnline(locale), generation, locale });
      };
      if (languageRecoveryAttempted) {
        if (shared.onlineFallbackActive) return giveUp();
        setups.showOfflineModelFallbackToast();
        return goOnline();
      }
      languageRecoveryAttempted = true;
      const failure = await abort();
      if (failure) throw failure;
      if (setups.hasFailedOffline(locale)) {
        setups.showOfflineModelFallbackToast();
        return goOnline();
      }
      const outcome = await setups.downloadOfflineModel(locale, { startGeneration: generation });
      if (outcome === "failure") return goOnline();
      if (outcome === "success" && generation === shared.startGeneration)
        return startRecognition({ setup: setups.settleOnDevice(locale), generation, locale });
    },
  };
}
