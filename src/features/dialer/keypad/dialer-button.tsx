import { ActivityIndicator, type TextStyle, View } from "react-native";
import Animated from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Key, type KeyProps } from "#/src/design-system/keypad/key";
import { usePressScale } from "#/src/design-system/keypad/press-feedback";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { DIGIT_FONT_SIZE, SUBTITLE_FONT_SIZE, useDialerDimensions } from "../dialer-dimensions";

const DIGIT_MAX_FONT_SIZE = 44;
const DIGIT_LINE_HEIGHT = 40;
const SUBTITLE_MAX_FONT_SIZE = 13;
const SUBTITLE_LINE_HEIGHT = 13;
/** Pulls the letters up towards their digit. */
const SUBTITLE_TOP_MARGIN_RATIO = -0.18;
const SUBTITLE_LETTER_SPACING = 1.43;
const ASTERISK_SYMBOL_SIZE_RATIO = 0.56;
const ASTERISK_STROKE_WIDTH_RATIO = 0.085;

/** A faint sheen over every key. */
const STRUCTURE_GRADIENT = "bg-linear-to-b from-white/0 to-white/8";

type Variant = "surface" | "success";

const FILL_CLASSES: Record<Variant, string> = {
  surface: "bg-neutral-strong",
  success: "bg-success-stronger dark:bg-success-weak-enabled",
};
const ICON_CLASSES: Record<Variant, string> = { surface: "text-neutral-strongest", success: "text-white" };

interface DialerButtonContentProps {
  main?: string;
  subtitle?: string;
  icon?: MavuIconName;
  variant?: Variant;
  /** Shows a spinner in place of the icon. */
  busy?: boolean;
}

interface DialerButtonProps extends DialerButtonContentProps, Pick<KeyProps, "waitsForLift"> {
  accessibilityLabel: string;
  accessibilityHint: string;
  onPress: () => void;
  onLongPress?: () => void;
  /** The name of the long press for screen readers, which offer it as an action. */
  longPressLabel?: string;
}

export function DialerButton({
  accessibilityLabel,
  accessibilityHint,
  onPress,
  onLongPress,
  longPressLabel,
  waitsForLift,
  ...content
}: DialerButtonProps) {
  const { buttonSize } = useDialerDimensions();
  const { style, ...pressScale } = usePressScale();
  return (
    <Animated.View style={style}>
      <Key
        {...pressScale}
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        accessibilityHint={accessibilityHint}
        accessibilityState={{ busy: content.busy }}
        onPress={onPress}
        onLongPress={onLongPress}
        waitsForLift={waitsForLift}
        accessibilityActions={onLongPress && [{ name: "longpress", label: longPressLabel }]}
        onAccessibilityAction={onLongPress}
        className={cn(
          "items-center justify-center rounded-full shadow-dark",
          FILL_CLASSES[content.variant ?? "surface"],
          STRUCTURE_GRADIENT,
        )}
        style={{ width: buttonSize, height: buttonSize }}
      >
        <DialerButtonContent {...content} />
      </Key>
    </Animated.View>
  );
}

function DialerButtonContent({
  main = "",
  subtitle = "",
  icon,
  variant = "surface",
  busy,
}: DialerButtonContentProps) {
  const { digitSize, subtitleSize, fontScale, iconSize } = useDialerDimensions();
  const { family, weight } = useTheme().tokens.typography.raw;

  if (busy) return <ActivityIndicator role="progressbar" size="large" color="white" />;
  if (icon) return <MavuIcon name={icon} size={iconSize} className={ICON_CLASSES[variant]} />;
  if (main === "*" && !subtitle) return <AsteriskSymbol size={digitSize} />;

  const digitScale = Math.min(fontScale, DIGIT_MAX_FONT_SIZE / DIGIT_FONT_SIZE);
  const subtitleScale = Math.min(fontScale, SUBTITLE_MAX_FONT_SIZE / SUBTITLE_FONT_SIZE);
  const face: TextStyle = {
    fontFamily: family.interMedium,
    fontWeight: weight.medium.weight,
    includeFontPadding: false,
  };
  return (
    <>
      {main ? (
        <Text
          allowFontScaling={false}
          className="text-neutral-strongest"
          style={{
            ...face,
            fontSize: digitSize * digitScale,
            lineHeight: digitSize * (DIGIT_LINE_HEIGHT / DIGIT_FONT_SIZE) * digitScale,
          }}
        >
          {main}
        </Text>
      ) : null}
      {subtitle ? (
        <Text
          aria-hidden
          importantForAccessibility="no"
          allowFontScaling={false}
          className="text-neutral-strongest"
          style={{
            ...face,
            fontSize: subtitleSize * subtitleScale,
            lineHeight: subtitleSize * (SUBTITLE_LINE_HEIGHT / SUBTITLE_FONT_SIZE) * subtitleScale,
            marginTop: subtitleSize * SUBTITLE_TOP_MARGIN_RATIO,
            letterSpacing: SUBTITLE_LETTER_SPACING,
          }}
        >
          {subtitle}
        </Text>
      ) : null}
    </>
  );
}

/** Drawn, because fonts set their asterisk high and small. */
function AsteriskSymbol({ size }: { size: number }) {
  const length = size * ASTERISK_SYMBOL_SIZE_RATIO;
  const thickness = Math.max(2, size * ASTERISK_STROKE_WIDTH_RATIO);
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="pointer-events-none items-center justify-center"
      style={{ width: length, height: length }}
    >
      {[0, 60, -60].map((degrees) => (
        <View
          key={degrees}
          className="absolute rounded-full bg-text-neutral-strongest"
          style={{ width: length, height: thickness, transform: [{ rotate: `${degrees}deg` }] }}
        />
      ))}
    </View>
  );
}
