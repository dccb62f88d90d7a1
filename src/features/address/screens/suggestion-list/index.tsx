/*
 * Draws address suggestions in a scrolling box, a note that nothing was found, or nothing at all.
 * Early returns settle the last case, when there is neither a row nor a failed search to report,
 * or too little height. Nearby mode puts a heading above the rows and a button for typing below
 * them. The component keeps no state of its own: taps go out through the callbacks, and a row is
 * marked only when the caller passes its selectedPlaceId back in.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { AddressSuggestion } from "../../lookup/types";
import { ADDRESS_SUGGESTION_FONT_CAPS, type AddressSuggestionListVariant } from "./look";
import { AddressNoResults } from "./no-results";
import { AddressSuggestionRow } from "./row";
import { hasAddressSuggestionRunway } from "./sizing";

/**
 * The scroll indicator appears from the fourth row on.
 */
const ROWS_WITHOUT_INDICATOR = 3;
const COMPACT_INDICATOR_INSETS = { right: 2, top: 4, bottom: 4 };

interface AddressSuggestionListProps {
  suggestions: AddressSuggestion[];
  /** "manual" rows answer typed text; "nearby" ones surround the phone, with a way back to typing. */
  mode: "manual" | "nearby";
  variant?: AddressSuggestionListVariant;
  onSelect: (suggestion: AddressSuggestion) => void;
  onEnterManually: () => void;
  onContactSupport: () => void;
  /**
   * Left out, the list has no height limit and the check for room is skipped.
   */
  maxHeight?: number;
  /** The typed text that found nothing. */
  noResultsValue?: string | null;
  /** The row whose address is being fetched. */
  selectedPlaceId?: string | null;
  /**
   * Prefix for the ids inside: "list" leads to "list.0", "list.manual" and "list.no-results".
   */
  testID?: string;
}

/** Opens under a street field and offers the addresses it may mean. */
export function AddressSuggestionList({
  suggestions,
  mode,
  variant = "default",
  onSelect,
  onEnterManually,
  onContactSupport,
  maxHeight,
  noResultsValue,
  selectedPlaceId,
  testID = "onboarding.address.suggestion",
}: AddressSuggestionListProps) {
  const isNearby = mode === "nearby";
  const isEmpty = suggestions.length === 0;
  // Text made only of spaces doesn't count as a search, and nearby mode never shows the note, even
  // when a text is passed.
  const hasNoResults = !isNearby && isEmpty && !!noResultsValue?.trim();
  if (isEmpty && !hasNoResults) return null;
  // The limit is one row's minimum height: 56 still draws, 55 doesn't. It holds for the no-results
  // note too.
  if (maxHeight !== undefined && !hasAddressSuggestionRunway(maxHeight)) return null;

  const isCompact = variant === "compact";
  // With selectedPlaceId null or left out, no row is marked.
  const isSelected = (suggestion: AddressSuggestion | undefined) =>
    suggestion !== undefined && suggestion.placeId === selectedPlaceId;
  return (
    <View
      testID={testID}
      className={cn("overflow-hidden rounded-xl bg-neutral-weak", isCompact ? "mt-1 px-2" : "mt-2")}
      style={{ maxHeight }}
    >
      {hasNoResults ? (
        <AddressNoResults onContactSupport={onContactSupport} testID={`${testID}.no-results`} />
      ) : (
        <ScrollView
          keyboardShouldPersistTaps="always"
          nestedScrollEnabled
          showsVerticalScrollIndicator={suggestions.length > ROWS_WITHOUT_INDICATOR}
          scrollIndicatorInsets={isCompact ? COMPACT_INDICATOR_INSETS : undefined}
          contentContainerClassName={isCompact ? undefined : "py-2"}
          style={{ maxHeight }}
        >
          {isNearby ? <NearbyHeader isCompact={isCompact} /> : null}
          {suggestions.map((suggestion, index) => {
            // Undefined after the last row, which therefore gets no divider. A divider also
            // depends on the row below: with a, b, c and b selected, a has none as it would touch
            // the marked row, while b has one.
            const next = suggestions[index + 1];
            return (
              <AddressSuggestionRow
                key={suggestion.placeId}
                suggestion={suggestion}
                variant={variant}
                isNearby={isNearby}
                isSelected={isSelected(suggestion)}
                hasDivider={!isNearby && next !== undefined && !isSelected(next)}
                onSelect={onSelect}
                testID={`${testID}.${index}`}
              />
            );
          })}
          {isNearby ? <ManualEntry onPress={onEnterManually} testID={`${testID}.manual`} /> : null}
        </ScrollView>
      )}
    </View>
  );
}

/**
 * The side padding follows that of the rows in both variants, so the heading lines up with their
 * content.
 */
const NearbyHeader = ({ isCompact }: { isCompact: boolean }) => (
  <Text
    variant="footnoteNormal"
    maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.body}
    className={cn("pt-2 pb-1 text-neutral-strong", isCompact ? "px-2" : "px-4")}
  >
    <Trans>Select an address near you</Trans>
  </Text>
);

/**
 * Only the second text is pressable; "Or" is plain text beside it. The spoken label says "Enter
 * address manually", as the visible words don't tell what is entered. The two wrap onto separate
 * lines when large fonts leave too little width.
 */
function ManualEntry({ onPress, testID }: { onPress: () => void; testID: string }) {
  const { t } = useLingui();
  return (
    <View className="flex-row flex-wrap items-center justify-center gap-x-2">
      <Text
        variant="footnoteHigh"
        maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.body}
        className="text-neutral-strong"
      >
        <Trans>Or</Trans>
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t`Enter address manually`}
        accessibilityHint={t`Keeps the street address editable without selecting a suggestion.`}
        onPress={onPress}
        testID={testID}
        className="min-h-11 justify-center px-2 active:opacity-60"
      >
        <Text
          variant="body2Normal"
          maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.manualAction}
          className="text-brand-strong"
        >
          <Trans>Enter manually</Trans>
        </Text>
      </Pressable>
    </View>
  );
}
