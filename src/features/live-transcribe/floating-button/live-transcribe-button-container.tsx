import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { useEffect, useState } from "react";
import { FadingView } from "#/src/design-system/fading-view";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { useLiveTranscribeSettingsStore } from "../settings-store";
import { LiveTranscribeButton } from "./live-transcribe-button";
import {
  useLiveTranscribeOverlayBottomOffset,
  useSetLiveTranscribeOverlayButtonHeight,
} from "./overlay-inset-provider";
import { LIVE_TRANSCRIBE_ANDROID_BUTTON_BOTTOM_OFFSET } from "./overlay-insets";
import {
  type PresentationState,
  useLiveTranscribeOverlayVisibility,
} from "./use-live-transcribe-overlay-visibility";

/** How long the button takes to fade out. */
const EXIT_MS = 140;

const PLACES = { left: "items-start", center: "items-center", right: "items-end" } as const;

/** Mounts the button before it comes in, and keeps it until it has gone. */
function usePresence(wanted: PresentationState) {
  const [isMounted, setIsMounted] = useState(wanted === "presented");
  const [presentationState, setPresentationState] = useState(wanted);
  if (wanted === "presented" && !isMounted) setIsMounted(true);
  if (wanted === "hidden" && presentationState === "presented") setPresentationState("hidden");

  useEffect(() => {
    const timer =
      wanted === "presented"
        ? setTimeout(() => setPresentationState("presented"))
        : setTimeout(() => setIsMounted(false), EXIT_MS);
    return () => clearTimeout(timer);
  }, [wanted]);
  return { isMounted, presentationState };
}

/** The way into live transcribe from the tabs. */
export function LiveTranscribeButtonContainer() {
  const { t } = useLingui();
  const router = useRouter();
  const { presentationState: wanted, buttonVariant } = useLiveTranscribeOverlayVisibility();
  const { isMounted, presentationState } = usePresence(wanted);
  const position = useLiveTranscribeSettingsStore((settings) => settings.buttonPosition);
  const bottom = useLiveTranscribeOverlayBottomOffset();
  const setButtonHeight = useSetLiveTranscribeOverlayButtonHeight();
  if (!isMounted) return null;
  return (
    <ScreenFooter
      gapBelow={LIVE_TRANSCRIBE_ANDROID_BUTTON_BOTTOM_OFFSET}
      pointerEvents="box-none"
      className={`absolute inset-x-5 ${PLACES[position]}`}
      style={{ bottom }}
    >
      <FadingView
        hidden={wanted === "hidden"}
        onLayout={({ nativeEvent }) => setButtonHeight(nativeEvent.layout.height)}
      >
        <LiveTranscribeButton
          variant={buttonVariant}
          label={t`Live Transcribe`}
          presentationState={presentationState}
          onPress={() => router.navigate("/(app)/live-transcribe")}
        />
      </FadingView>
    </ScreenFooter>
  );
}
