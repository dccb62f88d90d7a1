import { usePathname } from "expo-router";
import { type ReactNode, useEffect } from "react";
import { View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { keepAwake } from "#/src/platform/keep-awake";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { AudioMeter } from "./bottom-bar/audio-meter";
import { CallToAction } from "./bottom-bar/call-to-action";
import { LiveTranscribeBottomTabs } from "./bottom-bar/live-transcribe-bottom-tabs";
import { heightUnderDrawer } from "./drawers/height-under-drawer";
import { Announcer } from "./transcript-view/announcer";
import { LiveTranscribeScrollView } from "./transcript-view/live-transcribe-scroll-view";
import { ScrollToBottomButton } from "./transcript-view/scroll-to-bottom-button";
import { AUDIO_METER_RESERVE } from "./use-flip-animation";
import { useTranscribeController } from "./use-transcribe-controller";

function LiveTranscribeKeepAwake() {
  useEffect(() => keepAwake("live-transcribe"), []);
  return null;
}

/** Lets the transcript end at the upper edge of an open drawer, with the audio meter's room below that. */
function BelowTranscript({ children }: { children: ReactNode }) {
  const { height: keyboard } = useKeyboardAnimation();
  const { bottom } = useInsets();
  const style = useAnimatedStyle(() => {
    // The drawer's own room for the phone's bar goes behind the keyboard.
    const lift = Math.max(0, keyboard.get() - bottom);
    return { minHeight: Math.max(0, heightUnderDrawer.get() + lift - AUDIO_METER_RESERVE) };
  });
  return (
    <Animated.View className="justify-end" style={style}>
      {children}
    </Animated.View>
  );
}

/** The room's speech as large text. */
export function TranscribeScreen() {
  const screen = useTranscribeController();
  const pathname = usePathname();
  const { bottom } = useInsets();
  const { transcription, isTranscribing, isFlipped, headerClearance } = screen;
  const segments = transcription.map(({ uid, text, createdAt, isFinal }) => ({
    id: uid,
    text,
    timestamp: createdAt,
    isFinal,
  }));
  const showsCallToAction = screen.showStartCallToAction && !isTranscribing && transcription.length === 0;

  return (
    <View role="main" className="flex-1 bg-beige-weaker">
      {isTranscribing ? <LiveTranscribeKeepAwake /> : null}
      <View className="flex-1">
        <View className="flex-1 overflow-hidden">
          <Animated.View style={[{ flex: 1 }, screen.flipStyle]}>
            <LiveTranscribeScrollView
              ref={screen.scrollViewRef}
              segments={segments}
              emptyLabel={screen.emptyLabel}
              speakerLabel={screen.speakerLabel}
              fontSize={screen.fontSize}
              fontWeight={screen.fontWeight}
              isTranscribing={isTranscribing && screen.isListening}
              topInset={screen.topInset}
              bottomInset={screen.bottomInset}
              isAtBottom={screen.isAtBottom}
            />
          </Animated.View>
        </View>
        <View
          pointerEvents="box-none"
          className={`absolute inset-x-5 ${isFlipped ? "items-start" : "items-end"}`}
          style={isFlipped ? { top: headerClearance } : { bottom: AUDIO_METER_RESERVE + 16 }}
        >
          <ScrollToBottomButton
            isAtBottom={screen.isAtBottom}
            isFlipped={isFlipped}
            onPress={screen.handleScrollToBottom}
            scrollToBottomA11yLabel={screen.scrollToBottomA11yLabel}
          />
        </View>
        {isTranscribing ? (
          <View className="pointer-events-none absolute inset-x-0 bottom-9 items-center">
            <AudioMeter level={screen.audioLevel} className="rounded-full bg-beige-weaker px-2 py-1" />
          </View>
        ) : null}
        {showsCallToAction ? (
          <View className="pointer-events-none absolute inset-x-0 bottom-17">
            <CallToAction>{screen.callToActionLabel}</CallToAction>
          </View>
        ) : null}
      </View>
      <BelowTranscript>
        <LiveTranscribeBottomTabs
          bottomInset={bottom}
          labels={screen.labels}
          accessibilityLabels={screen.accessibilityLabels}
          isTranscribing={isTranscribing}
          isFlipped={isFlipped}
          isSettingsDrawerVisible={pathname.endsWith("/live-transcribe/settings")}
          isTypeDrawerVisible={pathname.endsWith("/live-transcribe/input-drawer")}
          onClearPress={screen.handleClearPress}
          onStylePress={screen.handleStylePress}
          onTranscribePress={screen.handleTranscribePress}
          onFlipPress={screen.handleFlipPress}
          onTypePress={screen.handleTypePress}
        />
      </BelowTranscript>
      <Announcer segments={segments} isTranscribing={isTranscribing} />
    </View>
  );
}
