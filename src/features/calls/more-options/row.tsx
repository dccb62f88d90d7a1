import type { ReactNode } from "react";
import { type StyleProp, type TextProps, View, type ViewStyle } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon as AppIcon, type MavuIconName } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useMoreOptionsTypographyStyles } from "./text-styles";

const CARD = "min-h-11 flex-row items-center justify-between gap-3 rounded-2xl bg-neutral-weak px-4 py-2";

interface RowProps {
  children?: ReactNode;
  /** Without it the row holds a control of its own. */
  onPress?: () => void;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

function RowRoot({
  children,
  onPress,
  accessibilityLabel,
  accessibilityHint,
  disabled = false,
  style,
}: RowProps) {
  if (!onPress) {
    return (
      <View className={CARD} style={style}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      disabled={disabled}
      onPress={onPress}
      className={cn(CARD, "active:bg-neutral-weaker", disabled && "opacity-40")}
      style={style}
    >
      {children}
    </Pressable>
  );
}

const Leading = ({ children }: { children?: ReactNode }) => (
  <View className="min-w-0 flex-1 flex-row items-center gap-3">{children}</View>
);

const Icon = ({ name }: { name: MavuIconName }) => (
  <AppIcon name={name} allowFontScaling={false} className="size-6 text-icon-neutral-stronger" />
);

function Label(props: Pick<TextProps, "children" | "aria-hidden">) {
  const { label } = useMoreOptionsTypographyStyles();
  return (
    <Text
      {...props}
      variant="body1Normal"
      allowFontScaling={false}
      className="flex-1 text-neutral-strongest"
      style={label}
    />
  );
}

const Trailing = ({ children }: { children?: ReactNode }) => (
  <View className="shrink-0 flex-row items-center gap-1">{children}</View>
);

const Chevron = () => (
  <AppIcon name="chevron-right" allowFontScaling={false} className="size-5 text-icon-neutral-weak" />
);

RowRoot.displayName = "Row";

export const Row = Object.assign(RowRoot, { Leading, Icon, Label, Trailing, Chevron });

export const Section = ({ children }: { children?: ReactNode }) => (
  <View className="w-full gap-2">{children}</View>
);
