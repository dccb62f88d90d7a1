import { useState } from "react";
import { useCallDisplaySettingsStore } from "#/src/features/calls";
import { useLiveTranscribeSettingsStore } from "#/src/features/live-transcribe";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { getSearchHeaderTop, HEADER_GRADIENT_BOTTOM_PADDING } from "../search/header-layers";
import type { TranscriptDetailController } from "./use-transcript-detail-controller";

/** The matches bar with its distance to the keyboard. */
const MATCHES_BAR_SPACE = 64;

interface LayoutFacts {
  transcript: Pick<TranscriptDetailController, "searchActive" | "searchQuery" | "type">;
  headerHeight: number;
  isAtEnd: boolean;
}

/** Where the transcript begins and ends beneath its header and above the keyboard. */
export function useTranscriptDetailLayout({ transcript, headerHeight, isAtEnd }: LayoutFacts) {
  const { searchActive, searchQuery, type } = transcript;
  const keyboardHeight = useKeyboardHeight();
  const callFontSize = useCallDisplaySettingsStore((settings) => settings.fontSize);
  const liveFontSize = useLiveTranscribeSettingsStore((settings) => settings.fontSize);
  // The header goes while the transcript is searched; the words stay where they are.
  const [lastHeaderHeight, setLastHeaderHeight] = useState(headerHeight);
  if (!searchActive && headerHeight > 0 && headerHeight !== lastHeaderHeight) {
    setLastHeaderHeight(headerHeight);
  }
  const additionalTopPadding = searchActive || headerHeight <= 0 ? lastHeaderHeight : headerHeight;
  const barSpace = searchQuery.trim() ? MATCHES_BAR_SPACE : 0;

  return {
    additionalTopPadding,
    additionalBottomPadding: searchActive && keyboardHeight > 0 ? keyboardHeight + barSpace : 0,
    searchHeaderTop: getSearchHeaderTop(additionalTopPadding),
    normalHeaderGradientHeight: additionalTopPadding + HEADER_GRADIENT_BOTTOM_PADDING,
    transcriptFontSize: type === "call" ? callFontSize : liveFontSize,
    scrollToBottomVisible: searchActive && !isAtEnd,
  };
}
