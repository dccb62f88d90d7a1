import type { ReactNode } from "react";
import { View } from "react-native";
import { cn } from "./cn";
import { MavuIcon, type MavuIconName } from "./icon";
import { Pressable } from "./pressable";
import { Text, useCappedTextStyle } from "./text";

const TEXT_SIZES = { fontSize: 16, lineHeight: 20, maxFontSize: 22 };
const TOUCH_MARGIN = 8;

interface SnackbarProps {
  children: ReactNode;
  className?: string;
  testID?: string;
}

const Root = ({ children, className, testID }: SnackbarProps) => (
  <View
    testID={testID}
    className={cn(
      "w-full flex-row items-center gap-2 rounded-2xl bg-brand-stronger-selected px-4 py-1.5 shadow-light",
      className,
    )}
  >
    {children}
  </View>
);

interface LabelProps extends SnackbarProps {
  numberOfLines?: number;
}

const Label = ({ children, className, numberOfLines = 1, testID }: LabelProps) => (
  <Text
    testID={testID}
    allowFontScaling={false}
    numberOfLines={numberOfLines}
    ellipsizeMode="tail"
    className={cn("min-w-0 flex-1 text-invert-strong", className)}
    style={useCappedTextStyle(TEXT_SIZES)}
  >
    {children}
  </Text>
);

interface ActionProps {
  children: string;
  icon?: MavuIconName;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  className?: string;
  iconClassName?: string;
  onPress: () => void;
  testID?: string;
}

const Action = ({
  children,
  icon,
  accessibilityLabel = children,
  accessibilityHint = children,
  className,
  iconClassName,
  onPress,
  testID,
}: ActionProps) => (
  <Pressable
    testID={testID}
    accessibilityRole="button"
    accessibilityLabel={accessibilityLabel}
    accessibilityHint={accessibilityHint}
    hitSlop={TOUCH_MARGIN}
    className={cn("min-h-8 shrink-0 flex-row items-center justify-center gap-1", className)}
    onPress={onPress}
  >
    <Text
      variant="body2High"
      allowFontScaling={false}
      className="text-onbrand-strongest"
      style={useCappedTextStyle(TEXT_SIZES)}
    >
      {children}
    </Text>
    {icon && <MavuIcon name={icon} size={20} className={cn("text-icon-onbrand-stronger", iconClassName)} />}
  </Pressable>
);

/** A bar with a text and what the user can do about it. */
export const Snackbar = Object.assign(Root, { Root, Label, Action });
