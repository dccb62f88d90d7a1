/*
 * Shows options as a radio group of equally high cards and lets one choice through at a time. When
 * a card reports the start of a press, the group plays the haptic, remembers the value as pending
 * and tells the caller. When the card reports the selection, the group waits for the caller's
 * handler and then clears the pending value. The selected value itself belongs to the caller.
 */
import { useState } from "react";
import { type TextProps, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { SelectionCard } from "#/src/design-system/selection-card";
import { OnboardingFieldFeedback } from "./field-feedback";
import { playOnboardingSelection } from "./haptics";
import { useStepPresses } from "./step-presses";
import { useOnboardingSelectionCardTextProps } from "./typography";
import { useUniformCardHeight } from "./uniform-card-height";

export interface OnboardingSelectionOption<Value extends string = string> {
  /**
   * Must be unique within a group, since it serves as the React key, as part of the test ID and to
   * tell the pending card from the others.
   */
  value: Value;
  label: string;
  /** Not shown on a compact card. */
  description?: string;
  size?: "default" | "compact";
  /** By default, the description. */
  accessibilityHint?: string;
}

/** Empty, since labels take as many lines as they need instead of shrinking. */
export const getOnboardingCardLabelShrinkProps = (
  _compactLayout: boolean,
  _lines: number,
): Pick<TextProps, "adjustsFontSizeToFit" | "minimumFontScale" | "numberOfLines"> => ({});

const MIN_HEIGHTS = { default: 120, compact: 78 } as const;

interface OnboardingSelectionItemProps<Value extends string> {
  option: OnboardingSelectionOption<Value>;
  selected?: boolean;
  disabled?: boolean;
  testID?: string;
  onPressStart: (value: Value) => void;
  onSelect: (value: Value) => void;
}

/**
 * Renders one card. The hint falls back to the description, so a compact card, which doesn't show
 * its description, still gives it to screen readers.
 */
function OnboardingSelectionItem<Value extends string>({
  option: { value, label, description, size = "default", accessibilityHint = description },
  selected,
  disabled,
  testID,
  onPressStart,
  onSelect,
}: OnboardingSelectionItemProps<Value>) {
  const { compactLayout, titleTextProps, subtitleTextProps } = useOnboardingSelectionCardTextProps(size);
  const subtitle = size === "compact" ? undefined : description;
  return (
    <SelectionCard
      size={size}
      selected={selected}
      disabled={disabled}
      accessibilityLabel={label}
      accessibilityHint={accessibilityHint}
      onPressStart={() => onPressStart(value)}
      onSelect={() => onSelect(value)}
      containerClassName="flex-1"
      className="flex-1"
      testID={testID}
    >
      <SelectionCard.Header>
        <SelectionCard.Text>
          <SelectionCard.Title
            {...titleTextProps}
            {...getOnboardingCardLabelShrinkProps(compactLayout, subtitle ? 1 : 2)}
          >
            {label}
          </SelectionCard.Title>
          {subtitle ? (
            <SelectionCard.Subtitle
              {...subtitleTextProps}
              {...getOnboardingCardLabelShrinkProps(compactLayout, 3)}
            >
              {subtitle}
            </SelectionCard.Subtitle>
          ) : null}
        </SelectionCard.Text>
      </SelectionCard.Header>
    </SelectionCard>
  );
}

interface OnboardingSelectionGroupProps<Value extends string> {
  options: readonly OnboardingSelectionOption<Value>[];
  selected?: Value | null;
  disabled?: boolean;
  error?: string | null;
  testIDPrefix: string;
  className?: string;
  onPressStart: (value: Value) => void;
  onSelect: (value: Value) => void | Promise<void>;
}

/** Lets the user choose one of a few options. The others are disabled while the choice is being saved. */
export function OnboardingSelectionGroup<Value extends string>({
  options,
  selected,
  disabled = false,
  error,
  testIDPrefix,
  className,
  onPressStart,
  onSelect,
}: OnboardingSelectionGroupProps<Value>) {
  // The value whose press is being handled, or null. It disables the other cards but not its own,
  // so the card just pressed doesn't turn into a disabled one under the finger.
  const [pending, setPending] = useState<Value | null>(null);
  const { shield } = useStepPresses();
  // The first option's size sets the least height for the whole group: 78 for compact, otherwise
  // 120, which also covers an empty list.
  const { ready, uniformHeight, measure } = useUniformCardHeight(
    options.length,
    MIN_HEIGHTS[options[0]?.size ?? "default"],
  );

  // Until each card has been measured, the group is transparent rather than left out, because
  // onLayout needs the cards in the layout. This hides the jump to the common height.
  return (
    <OnboardingFieldFeedback error={error} errorClassName="pt-3" errorTestID={`${testIDPrefix}.error`}>
      <View
        role="radiogroup"
        testID={`${testIDPrefix}.group`}
        className={cn("gap-2", className)}
        style={{ opacity: ready ? 1 : 0 }}
      >
        {options.map((option, index) => {
          const testID = `${testIDPrefix}.option.${option.value}`;
          return (
            <View
              key={option.value}
              testID={`${testID}.slot`}
              onLayout={measure(index)}
              style={{ minHeight: uniformHeight }}
            >
              <OnboardingSelectionItem
                option={option}
                selected={option.value === selected}
                disabled={disabled || (pending !== null && pending !== option.value)}
                testID={testID}
                onPressStart={(value) => {
                  playOnboardingSelection();
                  // Set at the start of the press, before the caller is told, so the other cards
                  // are already blocked when the selection follows.
                  setPending(value);
                  onPressStart(value);
                }}
                onSelect={async (value) => {
                  // Awaiting works for handlers with and without a promise. The finally block
                  // frees the cards after a failure too, so the user can choose again, while the
                  // error itself still goes on to the card.
                  try {
                    await onSelect(value);
                  } finally {
                    setPending(null);
                  }
                }}
              />
            </View>
          );
        })}
        {shield}
      </View>
    </OnboardingFieldFeedback>
  );
}
