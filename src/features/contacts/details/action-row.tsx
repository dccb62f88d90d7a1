import type { ReactNode } from "react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";

const MAX_FONT_SIZE = 18;

const COLORS = {
  brand: { icon: "text-icon-brand-strong", label: "text-brand-strong" },
  danger: { icon: "text-icon-danger-stronger", label: "text-danger-stronger" },
} as const;

interface ActionRowProps {
  icon: MavuIconName;
  iconSize?: number;
  color?: keyof typeof COLORS;
  accessibilityHint: string;
  onPress: () => void;
  testID: string;
  /** The text may take more than one line. */
  wraps?: boolean;
  children: string;
}

/** A button for an action on a contact, such as blocking it. */
export const ActionRow = ({
  icon,
  iconSize = 20,
  color = "brand",
  wraps = false,
  children,
  ...pressable
}: ActionRowProps) => (
  <Pressable
    role="button"
    accessibilityLabel={children}
    className="min-h-13 flex-row items-center gap-3 px-4 py-2 active:bg-neutral-weaker"
    {...pressable}
  >
    <View className="size-6 items-center justify-center">
      <MavuIcon name={icon} size={iconSize} className={COLORS[color].icon} />
    </View>
    <Text
      variant="body2Normal"
      maxFontSize={MAX_FONT_SIZE}
      numberOfLines={wraps ? undefined : 1}
      className={cn("flex-1", COLORS[color].label)}
    >
      {children}
    </Text>
  </Pressable>
);

export const ActionCard = ({ testID, children }: { testID?: string; children: ReactNode }) => (
  <View testID={testID} className="overflow-hidden rounded-3xl bg-neutral-strong">
    {children}
  </View>
);
