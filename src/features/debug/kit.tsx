/*
 * Gives the debug pages their shared look: a scrolling page, titled sections, rows of label and
 * value, action buttons and selectable pills. The components keep no state; what they show and
 * what a press does come from their props.
 */
import type { ReactNode } from "react";
import { ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Text } from "#/src/design-system/text";

/** What the pages of the debug sheet are made of. */
export const DebugPage = ({ children }: { children: ReactNode }) => (
  <ScrollView
    showsVerticalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    className="flex-1"
    contentContainerClassName="gap-8 p-5"
  >
    {children}
  </ScrollView>
);

interface DebugSectionProps {
  title: string;
  caption?: string;
  /** At the right of the title. */
  badge?: ReactNode;
  children?: ReactNode;
}

/**
 * The badge shares a line with the title, which shrinks so that a long title leaves room for it.
 * An empty caption is left out like a missing one, so it takes up no gap.
 */
export const DebugSection = ({ title, caption, badge, children }: DebugSectionProps) => (
  <View className="gap-3">
    <View className="gap-1">
      <View className="flex-row items-center justify-between gap-4">
        <Text variant="body1High" role="heading" className="shrink text-neutral-strongest">
          {title}
        </Text>
        {badge}
      </View>
      {caption ? (
        <Text variant="caption1Normal" className="text-neutral-weak">
          {caption}
        </Text>
      ) : null}
    </View>
    {children}
  </View>
);

interface DebugRowProps {
  label: string;
  value: string;
  valueClassName?: string;
}

/**
 * The label keeps its full width and the value takes the rest. min-w-0 lets a long value wrap
 * instead of pushing past the edge, and selectable lets it be copied.
 */
export const DebugRow = ({ label, value, valueClassName }: DebugRowProps) => (
  <View className="flex-row items-start justify-between gap-4">
    <Text className="shrink-0 text-neutral-weak">{label}</Text>
    <Text selectable className={cn("min-w-0 flex-1 text-right text-neutral-strongest", valueClassName)}>
      {value}
    </Text>
  </View>
);

export const yesOrNo = (value: boolean): string => (value ? "Yes" : "No");

interface DebugActionButtonProps {
  label: string;
  tone?: "neutral" | "danger";
  /**
   * The result is ignored, so an async function fits too, but it has to handle its own errors.
   */
  onPress: () => unknown;
}

/**
 * onPress is called without the press event, so a function with optional parameters can be passed
 * directly. The label also serves as the testID, which means that rewording it changes what tests
 * must look for.
 */
export const DebugActionButton = ({ label, tone = "neutral", onPress }: DebugActionButtonProps) => (
  <Button
    variant="neutral"
    aria-label={label}
    accessibilityHint={`Run ${label} debug action`}
    testID={label}
    onPress={() => onPress()}
    className={cn(tone === "danger" && "border-danger-strong-enabled bg-transparent")}
  >
    <Text variant="body2High" className={cn("text-center", tone === "danger" && "text-danger-strong")}>
      {label}
    </Text>
  </Button>
);

interface DebugPillProps {
  label: string;
  isSelected?: boolean;
  onPress: () => void;
}

/**
 * Selection shows in the colour and in aria-pressed, so screen readers get it too. The pill
 * doesn't toggle itself: the caller changes isSelected.
 */
export const DebugPill = ({ label, isSelected, onPress }: DebugPillProps) => (
  <Button size="sm" variant={isSelected ? "primary" : "neutral"} aria-pressed={isSelected} onPress={onPress}>
    <Text variant="subheadingNormal">{label}</Text>
  </Button>
);
