import { type StyleProp, type TextStyle, View } from "react-native";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";

interface BottomSheetHeaderProps {
  title: string;
  titleAllowFontScaling?: boolean;
  titleStyle?: StyleProp<TextStyle>;
  canGoBack?: boolean;
  onBackPress?: () => void;
  onClosePress: () => void;
  backAccessibilityLabel?: string;
  backAccessibilityHint?: string;
  closeAccessibilityLabel: string;
  closeAccessibilityHint?: string;
}

const ICON = { allowFontScaling: false, className: "size-6 text-icon-neutral-stronger" } as const;

export const BottomSheetHeader = ({
  title,
  titleAllowFontScaling,
  titleStyle,
  canGoBack = false,
  onBackPress,
  onClosePress,
  ...texts
}: BottomSheetHeaderProps) => (
  <View className="flex-row items-center">
    {canGoBack ? (
      <IconButton
        variant="naked"
        accessibilityLabel={texts.backAccessibilityLabel}
        accessibilityHint={texts.backAccessibilityHint}
        onPress={onBackPress}
      >
        <Icon name="arrow-left" {...ICON} />
      </IconButton>
    ) : (
      <View className="size-11" />
    )}
    <Text
      variant="title3High"
      accessibilityRole="header"
      numberOfLines={1}
      allowFontScaling={titleAllowFontScaling}
      className="flex-1 text-center text-neutral-strongest"
      style={titleStyle}
    >
      {title}
    </Text>
    <IconButton
      variant="naked"
      accessibilityLabel={texts.closeAccessibilityLabel}
      accessibilityHint={texts.closeAccessibilityHint}
      onPress={onClosePress}
    >
      <Icon name="x" {...ICON} />
    </IconButton>
  </View>
);
