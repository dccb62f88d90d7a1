import type { NativeStackNavigationOptions } from "expo-router";
import { useHeaderHeight } from "expo-router/react-navigation";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { headerBackButton } from "#/src/design-system/header";
import { useTheme } from "#/src/design-system/theme";
import { useAndroidTranscriptHeaderVisibility, useTranscriptSearchInputFocus } from "./search-timing";
import { HeaderRightFallback, TranscriptTitleMenu } from "./title-menu";
import type { TranscriptDetailController } from "./use-transcript-detail-controller";
import { useTranscriptDetailLayout } from "./use-transcript-detail-layout";

function useTranscriptHeaderOptions(
  ctrl: TranscriptDetailController,
  headerShown: boolean,
): NativeStackNavigationOptions {
  const { colors, typography } = useTheme().tokens;
  const { fontFamily, fontSize, weight } = typography.ppmoriBody2High;
  const visible = !ctrl.searchActive;
  return {
    title: ctrl.title,
    headerShown,
    headerBackVisible: false,
    headerLeft: headerBackButton,
    headerBackButtonDisplayMode: "minimal",
    headerTransparent: true,
    headerStyle: { backgroundColor: "transparent" },
    headerShadowVisible: false,
    headerTintColor: colors.text.brand.strong,
    headerTitleAlign: "left",
    headerTitle: () => <TranscriptTitleMenu ctrl={ctrl} visible={visible} />,
    headerTitleStyle: { color: colors.text.neutral.strongest, fontFamily, fontSize, fontWeight: weight },
    headerRight: () => <HeaderRightFallback ctrl={ctrl} visible={visible} />,
  };
}

/** The header over the transcript, and what it leaves of the screen. */
export function useTranscriptDetailScreenController(transcript: TranscriptDetailController) {
  const [isAtEnd, setIsAtEnd] = useState(true);
  const searchInputRef = useRef<TextInput>(null);
  const headerHeight = useHeaderHeight();
  const headerShown = useAndroidTranscriptHeaderVisibility(transcript.searchActive);
  const headerOptions = useTranscriptHeaderOptions(transcript, headerShown);
  const layout = useTranscriptDetailLayout({ transcript, headerHeight, isAtEnd });
  useTranscriptSearchInputFocus({ searchActive: transcript.searchActive, searchInputRef });
  return {
    ...layout,
    headerHeight,
    headerOptions,
    searchInputRef,
    handleEndReached: (event: { isAtEnd: boolean }) => setIsAtEnd(event.isAtEnd),
  };
}
