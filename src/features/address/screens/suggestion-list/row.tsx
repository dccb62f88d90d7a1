/*
 * Draws one suggestion as a pressable row, the main text above the secondary one. The caller
 * decides on selection and divider, and the row only renders them, so it needs no knowledge of its
 * neighbours. A tap hands back the same suggestion object it was given. The divider stands outside
 * the pressable, so it is neither tappable nor tinted with the row.
 */
import { useLingui } from "@lingui/react/macro";
import { StyleSheet, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { AddressSuggestion } from "../../lookup/types";
import { ADDRESS_SUGGESTION_FONT_CAPS, type AddressSuggestionListVariant } from "./look";
import { ADDRESS_SUGGESTION_MIN_ROW_HEIGHT } from "./sizing";

interface AddressSuggestionRowProps {
  suggestion: AddressSuggestion;
  variant: AddressSuggestionListVariant;
  /**
   * Puts a location pin in front of the texts.
   */
  isNearby: boolean;
  isSelected: boolean;
  /**
   * Decided by the list, since it depends on the row that follows.
   */
  hasDivider: boolean;
  /**
   * A row that is already selected still reports its taps.
   */
  onSelect: (suggestion: AddressSuggestion) => void;
  /**
   * The inner parts extend it with ".content", ".icon" and ".divider".
   */
  testID: string;
}

/**
 * The height is a minimum, not fixed, so larger fonts can stretch the row. The list checks its
 * room against the same constant, so the two stay in step when it changes.
 */
export function AddressSuggestionRow({
  suggestion,
  variant,
  isNearby,
  isSelected,
  hasDivider,
  onSelect,
  testID,
}: AddressSuggestionRowProps) {
  const { t } = useLingui();
  const { mainText, secondaryText } = suggestion;
  // Compact narrows the side padding, caps the secondary text at 14 instead of 16 and lets the
  // divider run the full width.
  const isCompact = variant === "compact";
  return (
    <View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${mainText} ${secondaryText}`}
        accessibilityHint={t`Selects this address.`}
        onPress={() => onSelect(suggestion)}
        testID={testID}
        className={cn("rounded-lg active:bg-neutral-weaker", isSelected && "bg-neutral-weaker")}
      >
        <View
          testID={`${testID}.content`}
          className={cn("flex-row items-center gap-2 py-2", isCompact ? "px-2" : "px-4")}
          style={{ minHeight: ADDRESS_SUGGESTION_MIN_ROW_HEIGHT }}
        >
          {isNearby ? (
            <MavuIcon
              name="location-pin"
              size={24}
              className="text-icon-neutral-strong"
              testID={`${testID}.icon`}
            />
          ) : null}
          <View className="flex-1">
            <Text
              variant="headlineNormal"
              maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.title}
              className="text-neutral-strongest"
            >
              {mainText}
            </Text>
            <Text
              variant="footnoteNormal"
              maxFontSize={isCompact ? 14 : ADDRESS_SUGGESTION_FONT_CAPS.body}
              className="text-neutral-strong"
            >
              {secondaryText}
            </Text>
          </View>
        </View>
      </Pressable>
      {hasDivider ? (
        <View
          testID={`${testID}.divider`}
          className={cn("bg-border-neutral-weak", !isCompact && "mx-4")}
          style={{ height: StyleSheet.hairlineWidth }}
        />
      ) : null}
    </View>
  );
}
