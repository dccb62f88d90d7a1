import { t } from "@lingui/core/macro";
import { View } from "react-native";
import { useInsets } from "#/src/platform/window";
import { MavuIcon } from "./icon";
import { IconButton, type IconButtonVariant } from "./icon-button";
import { useTheme } from "./theme";
import { useGoBack } from "./use-go-back";

interface CloseButtonProps {
  /** Takes the place of going back. */
  onPress?: () => void;
  variant?: IconButtonVariant;
  iconClassName?: string;
  /** Keeps the button below the status bar where no header does. */
  withAndroidSafeTop?: boolean;
}

export function CloseButton({
  onPress,
  variant = "naked",
  iconClassName,
  withAndroidSafeTop = false,
}: CloseButtonProps) {
  const goBack = useGoBack();
  const { top } = useInsets();
  const color = useTheme().tokens.colors.icon.neutral.weak;
  const button = (
    <IconButton variant={variant} aria-label={t`Close`} onPress={onPress ?? goBack}>
      {iconClassName ? (
        <MavuIcon name="x" className={iconClassName} />
      ) : (
        <MavuIcon name="x" size={24} color={color} />
      )}
    </IconButton>
  );
  return withAndroidSafeTop ? <View style={{ paddingTop: top }}>{button}</View> : button;
}
