import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import Animated from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { playSelectionHaptic } from "#/src/design-system/haptics";
import { MavuIcon } from "#/src/design-system/icon";
import { holdEvents } from "#/src/design-system/keypad/hold-events";
import { Key } from "#/src/design-system/keypad/key";
import { usePressScale } from "#/src/design-system/keypad/press-feedback";
import { useHeldRepeat } from "#/src/design-system/keypad/use-held-repeat";
import { useTheme } from "#/src/design-system/theme";
import { useDialerDimensions } from "../dialer-dimensions";

const HOLD_DELAY_MS = 250;
const HIT_SLOP = 12;
const PRESS_RETENTION_OFFSET = 48;

interface DialerDeleteButtonProps {
  isVisible?: boolean;
  onPress: () => void;
}

export function DialerDeleteButton({ isVisible = true, onPress }: DialerDeleteButtonProps) {
  const { t } = useLingui();
  const { buttonSize } = useDialerDimensions();
  const { style, onPressIn: growGlyph, onPressOut: shrinkGlyph } = usePressScale();
  const [isPressed, setIsPressed] = useState(false);
  const press = useHeldRepeat(isPressed, HOLD_DELAY_MS, onPress);

  const start = () => {
    setIsPressed(true);
    growGlyph();
    playSelectionHaptic();
  };
  const end = () => {
    setIsPressed(false);
    shrinkGlyph();
  };

  return (
    <Key
      {...holdEvents(start, end)}
      accessibilityRole="button"
      accessibilityLabel={t`Delete`}
      accessibilityHint={t`Removes the last digit. Hold to clear.`}
      aria-hidden={!isVisible}
      importantForAccessibility={isVisible ? "auto" : "no-hide-descendants"}
      tabIndex={isVisible ? 0 : -1}
      disabled={!isVisible}
      onPress={press}
      hitSlop={HIT_SLOP}
      pressRetentionOffset={PRESS_RETENTION_OFFSET}
      className={cn("items-center justify-center", !isVisible && "pointer-events-none opacity-0")}
      style={{ width: buttonSize, height: buttonSize }}
    >
      <Animated.View style={style}>
        <DialerDeleteButtonIcon isPressed={isPressed} />
      </Animated.View>
    </Key>
  );
}

function DialerDeleteButtonIcon({ isPressed }: { isPressed: boolean }) {
  const { deleteIconSize } = useDialerDimensions();
  const { background, icon } = useTheme().tokens.colors;
  const color = isPressed
    ? [background.neutral.weaker, icon.neutral.weak]
    : [background.neutral.weakest, icon.neutral.stronger];
  return <MavuIcon name="backspace" size={deleteIconSize} color={color} />;
}
