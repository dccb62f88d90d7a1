import { useState } from "react";
import { Input, type InputTextProps } from "#/src/design-system/input";
import { typographyDefinitions } from "#/src/design-system/tokens/typography";
import { useFontScale } from "#/src/platform/window";

const { fontSize: FONT_SIZE, lineHeight: LINE_HEIGHT } = typographyDefinitions.body1Normal;
const MAX_FONT_SIZE = 32;
const MAX_LINE_HEIGHT = 40;
const MIN_TEXT_HEIGHT = 152;
const MAX_TEXT_HEIGHT = 216;
const PADDING = 12;
/** The average width of a character, as a part of the font size. */
const CHARACTER_WIDTH = 0.52;
const CARET_AT_START = { start: 0, end: 0 };

/** Estimates the height of the text from the number of its lines. Above the limit, the text scrolls in the field. */
export function getGreetingTextHeight(text: string, width: number, fontScale: number): number {
  const scale = Math.min(fontScale, Math.max(1, MAX_FONT_SIZE / FONT_SIZE));
  const fontSize = FONT_SIZE * scale;
  const lineHeight = Math.max(fontSize, Math.min(LINE_HEIGHT * scale, MAX_LINE_HEIGHT));
  const perLine = Math.max(1, Math.floor(width / (fontSize * CHARACTER_WIDTH)));
  const lines = width
    ? text.split("\n").reduce((sum, line) => sum + Math.max(1, Math.ceil(line.length / perLine)), 0)
    : 1;
  return Math.min(MAX_TEXT_HEIGHT, Math.max(MIN_TEXT_HEIGHT, Math.ceil(lines * lineHeight)));
}

interface VoicemailGreetingInputProps extends InputTextProps {
  value: string;
  /** Shows the beginning of the text until the user enters the field. */
  resetScrollToTopOnMount?: boolean;
}

export function VoicemailGreetingInput({
  value,
  onLayout,
  onFocus,
  resetScrollToTopOnMount = false,
  ...props
}: VoicemailGreetingInputProps) {
  const fontScale = useFontScale();
  const [width, setWidth] = useState(0);
  const [hasBeenFocused, setHasBeenFocused] = useState(false);
  const height = getGreetingTextHeight(value, width, fontScale);
  return (
    <Input
      radius="xl"
      testID="voicemail-greeting-input-container"
      style={{ height: height + 2 * PADDING, paddingVertical: PADDING }}
    >
      <Input.Text
        {...props}
        value={value}
        multiline
        scrollEnabled
        selectTextOnFocus={false}
        textAlignVertical="top"
        manualFontScaling
        maxFontSize={MAX_FONT_SIZE}
        maxLineHeight={MAX_LINE_HEIGHT}
        selection={resetScrollToTopOnMount && !hasBeenFocused ? CARET_AT_START : undefined}
        style={{ height, minHeight: MIN_TEXT_HEIGHT }}
        onLayout={(event) => {
          setWidth(Math.ceil(event.nativeEvent.layout.width));
          onLayout?.(event);
        }}
        onFocus={(event) => {
          setHasBeenFocused(true);
          onFocus?.(event);
        }}
      />
    </Input>
  );
}
