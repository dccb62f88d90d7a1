import { useEffect, useRef, useState } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { toCallLanguageValue } from "#/src/features/calls";
import { useLiveTranscribeSessionStoreContext } from "../session/session-provider";
import { useAndroidOnlineRecognitionNetworkStatus } from "./online-network-status";
import { createSpeechRecognitionEngine } from "./speech-recognition-engine";

const DEFAULT_LOCALE = "en-US";

/** Listens in the language of the user's calls for as long as its screen is there. */
export function useSpeechRecognitionEngine() {
  const session = useLiveTranscribeSessionStoreContext();
  const isMountedRef = useRef(false);
  const network = useAndroidOnlineRecognitionNetworkStatus({ isMountedRef });
  const language = useSettings((settings) => settings.speech_to_text).data;
  const locale = (language && toCallLanguageValue(language)) || DEFAULT_LOCALE;
  const [engine] = useState(() => createSpeechRecognitionEngine({ session, network, isMountedRef, locale }));

  useEffect(() => engine.mount(), [engine]);
  useEffect(() => {
    void engine.setLocale(locale);
  }, [engine, locale]);
  return engine;
}
