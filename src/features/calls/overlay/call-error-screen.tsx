import { Trans, useLingui } from "@lingui/react/macro";
import { StyleSheet, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { EntityAvatar } from "#/src/design-system/entity-avatar";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton, type IconButtonVariant } from "#/src/design-system/icon-button";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useInsets } from "#/src/platform/window";
import { useCallErrorContext } from "./call-error-context";

const CALL_ERROR_MAX_FONT_SIZES = { title: 34, status: 22 };
/** A number in large letters then stays on one line. */
const WHOLE_WIDTH = { maxWidth: "100%" } as const;

function CaptionedButton({
  icon,
  label,
  variant,
  iconClassName,
  disabled,
  onPress,
}: {
  icon: MavuIconName;
  iconClassName?: string;
  label: string;
  variant: IconButtonVariant;
  disabled?: boolean;
  onPress: () => void;
}) {
  return (
    <View className="items-center gap-2">
      <IconButton
        variant={variant}
        size="lg"
        disabled={disabled}
        accessibilityLabel={label}
        onPress={onPress}
      >
        <Icon name={icon} className={cn("size-7", iconClassName)} />
      </IconButton>
      <Text allowFontScaling={false} aria-hidden className="text-neutral-stronger">
        {label}
      </Text>
    </View>
  );
}

/** Shown if a call couldn't be made: to whom, why, and what to do now. */
export function CallErrorScreen() {
  const { t } = useLingui();
  const { top, bottom } = useInsets();
  const { background } = useTheme().tokens.colors;
  const { isCallingAgain, participantEntity, presentation, ...handlers } = useCallErrorContext();
  return (
    <View className="flex-1 px-6" style={{ paddingTop: top, paddingBottom: bottom }}>
      <LinearGradient
        colors={[background.neutral.stronger, background.beige.strongest]}
        style={[StyleSheet.absoluteFill, { pointerEvents: "none" }]}
      />
      <EntityAvatar entity={participantEntity} size="md" className="pt-24">
        <EntityAvatar.Image />
        <EntityAvatar.Name maxFontSize={CALL_ERROR_MAX_FONT_SIZES.title} containerStyle={WHOLE_WIDTH} />
      </EntityAvatar>
      <View className="flex-1 items-center justify-end gap-2 py-10">
        <Text
          variant="body1Normal"
          maxFontSize={CALL_ERROR_MAX_FONT_SIZES.status}
          accessibilityLiveRegion="polite"
          className="text-center text-neutral-stronger"
        >
          {presentation.title}
        </Text>
        {presentation.showContactSupport ? (
          <Button variant="naked" size="sm" onPress={handlers.handleContactSupportPress}>
            <Text variant="body2High">
              <Trans>Contact Support</Trans>
            </Text>
          </Button>
        ) : null}
      </View>
      <View className="flex-row justify-between px-6 pb-14">
        <CaptionedButton
          icon="x"
          label={t`Dismiss`}
          variant="neutral"
          onPress={handlers.handleDismissPress}
        />
        <CaptionedButton
          icon="phone-filled"
          iconClassName="text-white"
          label={t`Call again`}
          variant="green"
          disabled={isCallingAgain}
          onPress={handlers.handleCallAgainPress}
        />
      </View>
    </View>
  );
}
