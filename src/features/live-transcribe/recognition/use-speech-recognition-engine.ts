/*
 * Ties the engine to React: it is built once per mounted component, listens through one effect and
 * follows the language setting through another. Around it, a second hook pauses when the screen is
 * out of sight and starts again on return, if the pause was its own or a start was asked for
 * meanwhile. The engine's mount effect comes first, because a start needs isMountedRef to be true.
 */
import { usePathname } from "expo-router";
import { useEffect, useRef, useState, useSyncExternalStore } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { toCallLanguageValue, useIsCallOnScreen } from "#/src/features/calls";
import { appState } from "#/src/platform/app-state";
import { useLiveTranscribeSessionStoreContext } from "../session/session-provider";
import { useAndroidOnlineRecognitionNetworkStatus } from "./online-network-status";
import { createSpeechRecognitionEngine } from "./speech-recognition-engine";

const DEFAULT_LOCALE = "en-US";

type Engine = ReturnType<typeof createSpeechRecognitionEngine>;

/**
 * Kept at module level so that useSyncExternalStore gets the same function at each render and
 * doesn't subscribe anew.
 */
function watchAppState(tell: () => void): () => void {
  const subscription = appState.onChange(tell);
  return () => subscription.remove();
}
const isAppLeft = () => appState.current() === "background";

/** Pauses while a call, another screen or another app covers live transcribe: nobody is to be recorded unnoticed. */
function usePauseOutOfSight(engine: Engine): Engine {
  const session = useLiveTranscribeSessionStoreContext();
  const isInFront = usePathname().startsWith("/live-transcribe");
  const isAway = useSyncExternalStore(watchAppState, isAppLeft);
  const isOutOfSight = useIsCallOnScreen() || !isInFront || isAway;
  // True if transcription was cut off or asked for while out of sight; a pause by the user in
  // sight leaves it false.
  const isToGoOn = useRef(false);

  useEffect(() => {
    if (isOutOfSight) {
      if (!session.getState().isTranscribing) return;
      isToGoOn.current = true;
      engine.pause();
    } else if (isToGoOn.current) {
      isToGoOn.current = false;
      // The engine has told the user of a failure.
      engine.start().catch(() => {});
    }
  }, [isOutOfSight, engine, session]);

  return {
    ...engine,
    async start() {
      if (isOutOfSight) isToGoOn.current = true;
      else await engine.start();
    },
  };
}

/** Listens in the language of the user's calls for as long as its screen is there. */
export function useSpeechRecognitionEngine() {
  const session = useLiveTranscribeSessionStoreContext();
  const isMountedRef = useRef(false);
  const network = useAndroidOnlineRecognitionNetworkStatus({ isMountedRef });
  const language = useSettings((settings) => settings.speech_to_text).data;
  const locale = (language && toCallLanguageValue(language)) || DEFAULT_LOCALE;
  // The locale counts only for the first render; setLocale returns at once on that same value and
  // handles later ones.
  const [engine] = useState(() => createSpeechRecognitionEngine({ session, network, isMountedRef, locale }));

  useEffect(() => engine.mount(), [engine]);
  useEffect(() => {
    void engine.setLocale(locale);
  }, [engine, locale]);
  return usePauseOutOfSight(engine);
}
