import { useLingui } from "@lingui/react/macro";
import { TextInput } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { useTheme } from "#/src/design-system/theme";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { useLiveTranscribeSessionActions, useLiveTranscribeSessionStore } from "../session/session-provider";
import { useLiveTranscribeSettingsStore } from "../settings-store";
import { getTranscriptTextStyle } from "../transcript-view/font";
import { SpeakerLabel } from "../transcript-view/speaker-label";
import { useDrawerLayout } from "./height-under-drawer";

const INPUT_DRAWER_MIN_HEIGHT = 200;

/** What the user wants to say, written large enough for the person opposite. */
export function InputDrawerScreen() {
  const { t } = useLingui();
  const { text } = useTheme().tokens.colors;
  const typedText = useLiveTranscribeSessionStore((session) => session.typedText);
  const { setTypedText } = useLiveTranscribeSessionActions();
  const { fontSize, fontWeight } = useLiveTranscribeSettingsStore();
  const paddingBottom = useBottomSheetBottomPadding({ androidPadding: 24 });
  const room = useWindowSize().height - useInsets().top;
  const keyboard = useKeyboardAnimation();
  const limit = useAnimatedStyle(() => ({ maxHeight: room - keyboard.height.get() }));
  return (
    <Animated.View
      onLayout={useDrawerLayout()}
      className="gap-4 px-5 pt-5"
      style={[{ minHeight: INPUT_DRAWER_MIN_HEIGHT, paddingBottom }, limit]}
    >
      <SpeakerLabel label={t`You:`} tone="you" />
      <TextInput
        autoFocus
        multiline
        allowFontScaling={false}
        value={typedText}
        onChangeText={setTypedText}
        placeholder={t`Type your reply here...`}
        placeholderTextColor={text.neutral.weak}
        aria-label={t`Message input`}
        accessibilityHint={t`Type a message to send`}
        className="shrink p-0 outline-none web:resize-none web:[field-sizing:content]"
        style={{
          ...getTranscriptTextStyle(fontSize, fontWeight),
          color: text.neutral.strongest,
          textAlignVertical: "top",
        }}
      />
    </Animated.View>
  );
}
