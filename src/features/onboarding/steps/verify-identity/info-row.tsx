import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";

const TONES = {
  default: { fill: "bg-transparent-fills-thin", icon: "text-icon-secondary-stronger" },
  success: { fill: "bg-success-weaker-enabled", icon: "text-icon-success-stronger" },
};

interface InfoRowProps {
  icon: MavuIconName;
  title: string;
  caption: string;
  tone?: keyof typeof TONES;
  accessibilityLabel?: string;
  className?: string;
  iconClassName?: string;
  captionMaxFontSizeMultiplier?: number;
  testID?: string;
}

export function InfoRow({
  icon,
  title,
  caption,
  tone = "default",
  accessibilityLabel = `${title}. ${caption}`,
  className,
  iconClassName,
  captionMaxFontSizeMultiplier,
  testID,
}: InfoRowProps) {
  const { fill, icon: iconColor } = TONES[tone];
  return (
    <View
      accessible
      role="group"
      aria-label={accessibilityLabel}
      className={cn("flex-row items-center gap-4 overflow-hidden rounded-[20px] px-4 py-2", fill, className)}
      testID={testID}
    >
      <View className="w-6 items-center">
        <Icon
          name={icon}
          allowFontScaling={false}
          className={cn("size-6", iconColor, iconClassName)}
          testID={testID && `${testID}.icon`}
        />
      </View>
      <View className="min-w-0 flex-1 gap-0.5">
        <Text variant="body2High" maxFontSize={20} className="text-neutral-strongest">
          {title}
        </Text>
        <Text
          variant="footnoteNormal"
          maxFontSizeMultiplier={captionMaxFontSizeMultiplier}
          className="text-neutral-strong"
        >
          {caption}
        </Text>
      </View>
    </View>
  );
}
