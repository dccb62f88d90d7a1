import type { ReactNode } from "react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton, type IconButtonVariant } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { useWindowSize } from "#/src/platform/window";

export const CallControls = ({ children }: { children: ReactNode }) => (
  <View role="toolbar" className="flex-row items-start justify-between">
    {children}
  </View>
);

interface CallControlProps {
  icon: MavuIconName;
  /** What is written under the button. */
  label: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  variant?: IconButtonVariant;
  selected?: boolean;
  disabled?: boolean;
  showLabel: boolean;
  onPress: () => void;
  /** Lies over the button. */
  shield?: ReactNode;
}

export function CallControl({
  icon,
  label,
  accessibilityLabel = label,
  accessibilityHint,
  variant = "neutral",
  selected,
  disabled,
  showLabel,
  onPress,
  shield,
}: CallControlProps) {
  const { width } = useWindowSize();
  return (
    <View className="flex-1 items-center gap-1">
      <IconButton
        variant={variant}
        disabled={disabled}
        accessibilityLabel={accessibilityLabel}
        accessibilityHint={accessibilityHint}
        onPress={onPress}
        // With inverted colours, as phones show a control that is on. A screen reader learns it from the label.
        className={cn("size-13", selected && "border-0 bg-text-neutral-strongest active:opacity-80")}
      >
        <Icon name={icon} className={cn(selected && "text-background-neutral-strong")} />
      </IconButton>
      {showLabel ? (
        <Text
          aria-hidden
          variant="caption2Normal"
          // Small enough that no word breaks, and that neighbouring labels don't touch.
          maxFontSize={Math.min(15, width / 24)}
          className="text-center text-neutral-strong capitalize"
        >
          {label}
        </Text>
      ) : null}
      {shield}
    </View>
  );
}
