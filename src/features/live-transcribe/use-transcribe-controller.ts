import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useSharedValue } from "react-native-reanimated";
import { useScreenArrived } from "#/src/design-system/screen-arrival";
import { useDebugOverrides } from "#/src/foundation/debug";
import { getLogger } from "#/src/foundation/logger";
import { useLiveTranscribePermissions } from "./microphone-permission";
import { useSpeechRecognitionEngine } from "./recognition/use-speech-recognition-engine";
import { resolveTranscription } from "./sample-transcriptions";
import {
  useLiveTranscribeSessionStore,
  useLiveTranscribeSessionStoreContext,
} from "./session/session-provider";
import { liveTranscribeSettingsActions, useLiveTranscribeSettingsStore } from "./settings-store";
import type { LiveTranscribeScrollHandle } from "./transcript-view/live-transcribe-scroll-view";
import { useFlipAnimation } from "./use-flip-animation";
import { useLiveTranscribePersistence } from "./use-live-transcribe-persistence";

const logger = getLogger("live-transcribe");

const ifOf = <Value>(type: "boolean" | "number", value: unknown): Value | undefined =>
  typeof value === type ? (value as Value) : undefined;

/** What the screen shows: the session, or what a developer puts in its place. */
function useShownSession() {
  const session = useLiveTranscribeSessionStore((state) => state);
  const overrides = useDebugOverrides("live-transcribe");
  const isTranscribing = ifOf<boolean>("boolean", overrides.isTranscribing);
  return {
    transcription: resolveTranscription(overrides.transcription) ?? session.transcription,
    isTranscribing: isTranscribing ?? session.isTranscribing,
    isListening: isTranscribing ?? session.isListening,
    isFlipped: ifOf<boolean>("boolean", overrides.isFlipped) ?? session.isFlipped,
    audioLevel: ifOf<number>("number", overrides.audioLevel) ?? session.audioLevel,
  };
}

function useTexts() {
  const { t } = useLingui();
  return {
    labels: {
      clear: t`Clear`,
      style: t`Style`,
      transcribe: t`Transcribe`,
      pause: t`Pause`,
      flip: t`Flip`,
      type: t`Type`,
    },
    accessibilityLabels: {
      clear: { label: t`Clear transcription`, hint: t`Clears all transcription text` },
      style: { label: t`Style settings`, hint: t`Opens text style settings` },
      transcribe: { label: t`Start transcription`, hint: t`Starts live transcription` },
      pause: { label: t`Pause transcription`, hint: t`Pauses live transcription` },
      flip: { label: t`Flip screen orientation`, hint: t`Flips the transcription view` },
      type: { label: t`Type message`, hint: t`Opens the typing input` },
    },
    emptyLabel: t`Listening`,
    speakerLabel: t`Speaker:`,
    scrollToBottomA11yLabel: t`Scroll to bottom`,
    callToActionLabel: t`Tap the button to start...`,
  };
}

export function useTranscribeController() {
  const router = useRouter();
  const store = useLiveTranscribeSessionStoreContext();
  const { actions } = store.getState();
  const shown = useShownSession();
  const { fontSize, fontWeight, autoStartTranscription } = useLiveTranscribeSettingsStore();
  const engine = useSpeechRecognitionEngine();
  const { flushCurrentSessionAndReset } = useLiveTranscribePersistence();
  const { preflight, maybeAlertOnFocus } = useLiveTranscribePermissions();
  const scrollViewRef = useRef<LiveTranscribeScrollHandle>(null);
  const isAtBottom = useSharedValue(true);
  const [isAutoStartPending, setIsAutoStartPending] = useState(autoStartTranscription);
  const hasHandledInitialTransition = useRef(false);

  const hasArrived = useScreenArrived();
  const begin = useEffectEvent(async () => {
    if (hasHandledInitialTransition.current) return;
    hasHandledInitialTransition.current = true;
    if (!autoStartTranscription) {
      await maybeAlertOnFocus().catch((error: unknown) =>
        logger.error("failed to request live transcribe permissions on focus", { error }),
      );
      return;
    }
    try {
      if (await preflight()) await engine.start();
    } catch (error) {
      logger.error("failed to auto-start live transcribe", { error });
    }
    setIsAutoStartPending(false);
  });
  useEffect(() => {
    if (hasArrived) void begin();
  }, [hasArrived]);

  const startByHand = async (failure: string, afterStart?: () => void) => {
    try {
      if (await preflight()) {
        hasHandledInitialTransition.current = true;
        setIsAutoStartPending(false);
        await engine.start();
        afterStart?.();
        liveTranscribeSettingsActions.setAutoStartTranscription(true);
      }
    } catch (error) {
      logger.error(failure, { error });
    }
    setIsAutoStartPending(false);
  };

  return {
    ...shown,
    ...useFlipAnimation(shown.isFlipped),
    ...useTexts(),
    fontSize,
    fontWeight,
    scrollViewRef,
    isAtBottom,
    showStartCallToAction: !isAutoStartPending,
    handleScrollToBottom() {
      // Words that come on the way move the end further down.
      isAtBottom.set(true);
      scrollViewRef.current?.scrollToEnd();
    },
    handleStylePress: () => router.navigate("/(app)/live-transcribe/settings"),
    handleTypePress: () => router.navigate("/(app)/live-transcribe/input-drawer"),

    handleTranscribePress() {
      if (store.getState().isTranscribing) engine.stop();
      else void startByHand("failed to start live transcribe");
    },

    handleFlipPress() {
      if (store.getState().isTranscribing) actions.toggleFlip();
      else void startByHand("failed to start flipped live transcribe", actions.toggleFlip);
    },

    handleClearPress() {
      void flushCurrentSessionAndReset();
      const { isTranscribing, transcription } = store.getState();
      const last = transcription.at(-1);
      if (isTranscribing && last && !last.isFinal) {
        actions.ignoreTranscriptionId(last.uid);
        engine.restartAfterClear();
      }
      actions.clearTranscription();
    },
  };
}
