import { Text, type TypographyVariant } from "#/src/design-system/text";
import type { DialerContactSuggestion } from "#/src/platform/contacts";
import { computeHighlightMatchRange, type TypedDigits } from "./matching";
import { SUGGESTION_MAX_FONT_SIZE, SUGGESTION_TEXT_STYLE } from "./text-style";

interface HighlightedNumberProps {
  suggestion: DialerContactSuggestion;
  typed: TypedDigits;
  variant: TypographyVariant;
}

interface Run {
  text: string;
  isTyped: boolean;
}

/** The number in pieces of one colour each. */
function splitAtMatch(suggestion: DialerContactSuggestion, typed: TypedDigits): Run[] {
  const { start, end } = computeHighlightMatchRange(suggestion, typed);
  const runs: Run[] = [];
  let digitIndex = 0;
  for (const character of suggestion.formattedNumber) {
    const isDigit = /[0-9]/.test(character);
    const isTyped = isDigit && digitIndex >= start && digitIndex < end;
    if (isDigit) digitIndex++;
    const last = runs.at(-1);
    if (last?.isTyped === isTyped) last.text += character;
    else runs.push({ text: character, isTyped });
  }
  return runs;
}

export function HighlightedNumber({ suggestion, typed, variant }: HighlightedNumberProps) {
  return (
    <Text
      variant={variant}
      maxFontSize={SUGGESTION_MAX_FONT_SIZE}
      numberOfLines={1}
      className="shrink-0 text-neutral-weak"
      style={SUGGESTION_TEXT_STYLE}
    >
      {splitAtMatch(suggestion, typed).map(({ text, isTyped }, index) => (
        <Text
          // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have nothing but their order
          key={index}
          variant={variant}
          maxFontSize={SUGGESTION_MAX_FONT_SIZE}
          className={isTyped ? "text-neutral-strongest" : "text-neutral-weak"}
          style={SUGGESTION_TEXT_STYLE}
        >
          {text}
        </Text>
      ))}
    </Text>
  );
}
