/*
 * Shows what the carrier search found: a scrolling list of rows, or a message with a link to
 * support when nothing matches. Both stand in the same box, an outer container for the position
 * and an inner panel for the surface, each with its own animated style from the caller. A pressed
 * row reports only its carrier's id; choosing the carrier and ending the search are up to the
 * caller.
 */
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import type { ReactNode, Ref } from "react";
import { ScrollView, View } from "react-native";
import Animated, { type AnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { InlineLink } from "#/src/design-system/inline-link";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import type { CallForwardingCarrierOption } from "#/src/services/call-forwarding/carrier-options";
import { SUGGESTION_ROW_HEIGHT } from "./constants";
import { carrierSelectedName, getCarrierAccessibilityHint } from "./search";

/**
 * Lets the list take animated styles. It is made once for the module, since a new component type
 * on each render would remount the list and lose its scroll position.
 */
const AnimatedScrollView = Animated.createAnimatedComponent(ScrollView);

interface CarrierSuggestionBoxProps {
  containerRef?: Ref<View>;
  containerStyle?: AnimatedStyle;
  surfaceStyle?: AnimatedStyle;
  /** Below the field, or over the whole screen. */
  presentation?: "input" | "screen";
  children: ReactNode;
}

/**
 * For "screen" the classes make the box absolute but give it no place, so containerStyle has to
 * supply one; "input" pins it to the top of its parent with a small inset at the sides.
 */
const CarrierSuggestionBox = ({
  containerRef,
  containerStyle,
  surfaceStyle,
  presentation = "input",
  children,
}: CarrierSuggestionBoxProps) => (
  <Animated.View
    ref={containerRef}
    testID="call-forwarding-layout-suggestions"
    collapsable={false}
    className={cn("absolute overflow-hidden", presentation === "input" && "inset-x-2 top-0")}
    style={containerStyle}
  >
    <Animated.View
      testID="call-forwarding-layout-suggestions-panel"
      className="overflow-hidden rounded-3xl bg-transparent-fills-thick shadow-light"
      style={surfaceStyle}
    >
      {children}
    </Animated.View>
  </Animated.View>
);

interface CarrierSuggestionRowProps {
  suggestion: CallForwardingCarrierOption;
  /**
   * False for the first row, so three rows get two lines between them.
   */
  isSeparated: boolean;
  onPress: (id: string) => void;
}

function CarrierSuggestionRow({ suggestion, isSeparated, onPress }: CarrierSuggestionRowProps) {
  // Screen readers get selectedName where there is one, which is also what the field shows after
  // the press, while the row itself displays name.
  const label = carrierSelectedName(suggestion);
  // The fixed height suits the text because it stays on one line and its size is capped at 24.
  return (
    <Pressable
      role="button"
      testID="call-forwarding-layout-suggestion"
      accessibilityLabel={label}
      accessibilityHint={getCarrierAccessibilityHint(label)}
      onPress={() => onPress(suggestion.id)}
      className={cn(
        "justify-center px-4 active:bg-neutral-weak",
        isSeparated && "border-t border-border-neutral-weaker",
      )}
      style={{ height: SUGGESTION_ROW_HEIGHT }}
    >
      <Text variant="body2Normal" maxFontSize={24} numberOfLines={1} className="text-neutral-strongest">
        {suggestion.name}
      </Text>
    </Pressable>
  );
}

/**
 * A function and not a constant, so the message is translated at the press, in the language active
 * then.
 */
const askForCarrier = () =>
  openSupportNewMessage(t`Hi, I'm trying to activate call forwarding but my carrier is not on the list`);

/**
 * The polite live region lets a screen reader announce the message without interrupting what it is
 * saying.
 */
const CarrierNoResults = ({ value }: { value: string }) => (
  <View testID="call-forwarding-layout-no-results" aria-live="polite" className="gap-5 p-4">
    <Text variant="body2High" className="text-neutral-stronger">
      <Trans>We couldn't find a carrier named "{value}"</Trans>
    </Text>
    <Text variant="body2Normal" className="text-neutral-stronger">
      <Trans>
        Check your search for typos or contact our{" "}
        <InlineLink
          role="button"
          testID="call-forwarding::carrier-no-results-support"
          onPress={askForCarrier}
          className="text-brand-strong underline"
        >
          support team
        </InlineLink>
      </Trans>
    </Text>
  </View>
);

interface CarrierSuggestionsProps extends Omit<CarrierSuggestionBoxProps, "children"> {
  /**
   * Rows are keyed by id, so an id may occur just once in the list.
   */
  suggestions: readonly CallForwardingCarrierOption[];
  /**
   * Reaches only the list; the message for no results ignores it.
   */
  listStyle?: AnimatedStyle;
  /** The query that found nothing. */
  noResultsValue?: string;
  onSuggestionPress: (id: string) => void;
}

/**
 * The test is for undefined, so even an empty string would bring up the message, and an empty
 * array without noResultsValue gives an empty list. Taps always persist, so a press on a row
 * counts while the keyboard is up instead of being spent on closing it.
 */
export const CarrierSuggestions = ({
  suggestions,
  listStyle,
  noResultsValue,
  onSuggestionPress,
  ...box
}: CarrierSuggestionsProps) => (
  <CarrierSuggestionBox {...box}>
    {noResultsValue !== undefined ? (
      <CarrierNoResults value={noResultsValue} />
    ) : (
      <AnimatedScrollView
        testID="call-forwarding-layout-suggestions-scroll"
        nestedScrollEnabled
        keyboardShouldPersistTaps="always"
        showsVerticalScrollIndicator={false}
        style={listStyle}
      >
        {suggestions.map((suggestion, index) => (
          <CarrierSuggestionRow
            key={suggestion.id}
            suggestion={suggestion}
            isSeparated={index > 0}
            onPress={onSuggestionPress}
          />
        ))}
      </AnimatedScrollView>
    )}
  </CarrierSuggestionBox>
);
