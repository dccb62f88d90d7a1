import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated, { FadeIn, FadeOut } from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text, type TypographyVariant } from "#/src/design-system/text";
import type { DialerContactSuggestion } from "#/src/platform/contacts";
import { useWindowSize } from "#/src/platform/window";
import { HighlightedNumber } from "./highlighted-number";
import { numberOf, type TypedDigits } from "./matching";
import { SUGGESTION_MAX_FONT_SIZE, SUGGESTION_ROW_HEIGHT } from "./text-style";
import { useDialerSuggestion } from "./use-dialer-suggestion";

const SUGGESTION_ENTERING = FadeIn.duration(150);
const SUGGESTION_EXITING = FadeOut.duration(150);
const SUGGESTION_CONTENT_ENTERING = FadeIn.duration(140);
const SUGGESTION_CONTENT_EXITING = FadeOut.duration(100);
const LOW_WINDOW_HEIGHT = 720;
/** A long name takes two small lines. */
const NAME_STYLE = { lineHeight: 20, includeFontPadding: false };
const SMALLEST_NAME = 0.7;
const SIDE_MARGIN = 56;
/** In narrow windows the margins shrink to keep the row this wide. */
const LEAST_ROW_WIDTH = 340;
const LEAST_SIDE_MARGIN = 16;

interface DialerSuggestionsProps {
  rawValue: string;
  countryCode: string;
  top: number;
  hidden: boolean;
  onSelectNumber: (number: string) => void;
}

/** Offers one contact whose number continues the typed one, in a strip over the dialer. */
export function DialerSuggestions({
  rawValue,
  countryCode,
  top,
  hidden,
  onSelectNumber,
}: DialerSuggestionsProps) {
  const { suggestion, typed } = useDialerSuggestion(hidden ? "" : rawValue, countryCode);
  const { width, height } = useWindowSize();
  const margin = Math.max(LEAST_SIDE_MARGIN, Math.min(SIDE_MARGIN, (width - LEAST_ROW_WIDTH) / 2));
  if (!suggestion) return null;
  return (
    <Animated.View
      entering={SUGGESTION_ENTERING}
      exiting={SUGGESTION_EXITING}
      pointerEvents="box-none"
      className="absolute z-10 rounded-full bg-transparent-fills-thick shadow-md"
      style={{ top, left: margin, right: margin, minHeight: SUGGESTION_ROW_HEIGHT }}
    >
      <SuggestionRow
        suggestion={suggestion}
        typed={typed}
        variant={height < LOW_WINDOW_HEIGHT ? "ppmoriBody2Normal" : "ppmoriBody1Normal"}
        onSelectNumber={onSelectNumber}
      />
    </Animated.View>
  );
}

interface SuggestionRowProps {
  suggestion: DialerContactSuggestion;
  typed: TypedDigits;
  variant: TypographyVariant;
  onSelectNumber: (number: string) => void;
}

function SuggestionRow({ suggestion, typed, variant, onSelectNumber }: SuggestionRowProps) {
  const { t } = useLingui();
  const { contact, formattedNumber, phoneNumber } = suggestion;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${contact.displayName} ${formattedNumber}`}
      accessibilityHint={t`Fills the dialer with this contact's phone number.`}
      onPress={() => onSelectNumber(numberOf(suggestion))}
      className="flex-row items-center gap-2 overflow-hidden rounded-full px-4 active:opacity-70"
      style={{ minHeight: SUGGESTION_ROW_HEIGHT }}
    >
      <View className="size-6 items-center justify-center rounded-full bg-neutral-weaker">
        <MavuIcon name="user" size={16} className="text-icon-neutral-stronger" />
      </View>
      <View className="flex-1 overflow-hidden" style={{ height: SUGGESTION_ROW_HEIGHT }}>
        <Animated.View
          // Another contact or number fades in over the one before.
          key={`${contact.id} ${phoneNumber}`}
          entering={SUGGESTION_CONTENT_ENTERING}
          exiting={SUGGESTION_CONTENT_EXITING}
          className="absolute inset-0 flex-row items-center gap-3"
        >
          <Text
            variant={variant}
            maxFontSize={SUGGESTION_MAX_FONT_SIZE}
            numberOfLines={2}
            adjustsFontSizeToFit
            minimumFontScale={SMALLEST_NAME}
            className="min-w-0 shrink text-neutral-weak"
            style={NAME_STYLE}
          >
            {contact.displayName}
          </Text>
          <HighlightedNumber suggestion={suggestion} typed={typed} variant={variant} />
        </Animated.View>
      </View>
    </Pressable>
  );
}
