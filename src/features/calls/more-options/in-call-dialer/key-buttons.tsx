import { type ReactNode, useState } from "react";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { holdEvents } from "#/src/design-system/keypad/hold-events";
import { Key } from "#/src/design-system/keypad/key";
import { triggerPressHaptic, usePressScale } from "#/src/design-system/keypad/press-feedback";
import { useHeldRepeat } from "#/src/design-system/keypad/use-held-repeat";
import { Text } from "#/src/design-system/text";
import { useInCallDialer } from "./in-call-dialer-context";
import { getKeyAccessibilityLabel, type InCallDialerKey } from "./keys";

const IN_CALL_DELETE_HOLD_DELAY_MS = 400;

const KEY = "min-h-11 min-w-11 flex-1 items-center justify-center rounded-full";
const HIDDEN = { "aria-hidden": true, importantForAccessibility: "no-hide-descendants" } as const;

/** The cell grows with its key; it is the cell that has the key's size. */
const Cell = ({ style, children }: { style?: object; children?: ReactNode }) => (
  <Animated.View style={[useInCallDialer().presentation.buttonStyle, style]}>{children}</Animated.View>
);

export const Spacer = () => (
  <View {...HIDDEN} className="pointer-events-none" style={useInCallDialer().presentation.buttonStyle} />
);

export const EmptyDialerKeyButton = () => (
  <View
    {...HIDDEN}
    className="pointer-events-none rounded-full bg-neutral-weak"
    style={useInCallDialer().presentation.buttonStyle}
  />
);

export function DialerKeyButton({ main, subtitle, longPressValue }: InCallDialerKey & { main: string }) {
  const { presentation, onPressKey, focusInput } = useInCallDialer();
  const { style, ...pressScale } = usePressScale();
  const label = getKeyAccessibilityLabel(main);
  const enter = (value: string) => {
    triggerPressHaptic();
    onPressKey(value);
    focusInput();
  };
  return (
    <Cell style={style}>
      <Key
        {...pressScale}
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityHint={`Enters ${label}`}
        onPress={() => enter(main)}
        onLongPress={longPressValue ? () => enter(longPressValue) : undefined}
        className={cn(KEY, "bg-neutral-weak active:bg-neutral-weaker")}
      >
        <Text
          variant={presentation.digitVariant}
          allowFontScaling={false}
          className="text-neutral-strongest"
          style={presentation.digitStyle}
        >
          {main}
        </Text>
        {subtitle ? (
          <Text
            {...HIDDEN}
            variant="caption2Normal"
            allowFontScaling={false}
            className="text-neutral-strong"
            style={presentation.subtitleStyle}
          >
            {subtitle}
          </Text>
        ) : null}
      </Key>
    </Cell>
  );
}

export function CallButton() {
  const { canSubmit, onPressCall, presentation } = useInCallDialer();
  const { style, ...pressScale } = usePressScale();
  const call = () => {
    triggerPressHaptic();
    onPressCall();
  };
  return (
    <Cell style={style}>
      <Key
        {...pressScale}
        accessibilityRole="button"
        accessibilityLabel="Call"
        accessibilityHint="Adds the dialed number to the current call"
        disabled={!canSubmit}
        aria-disabled={!canSubmit}
        onPress={call}
        waitsForLift
        className={cn(KEY, "bg-success-stronger dark:bg-success-weak-enabled", !canSubmit && "opacity-40")}
      >
        <MavuIcon
          name="phone-filled"
          size={presentation.iconSize}
          allowFontScaling={false}
          className="text-white"
        />
      </Key>
    </Cell>
  );
}

export function DeleteButton() {
  const { onPressDelete, focusInput, presentation, tokens } = useInCallDialer();
  const { style, onPressIn: grow, onPressOut: shrink } = usePressScale();
  const [isHeld, setIsHeld] = useState(false);
  const deleteLast = () => {
    onPressDelete();
    focusInput();
  };
  const press = useHeldRepeat(isHeld, IN_CALL_DELETE_HOLD_DELAY_MS, deleteLast);

  const start = () => {
    setIsHeld(true);
    grow();
    triggerPressHaptic();
  };
  const end = () => {
    setIsHeld(false);
    shrink();
  };
  const { background, icon } = tokens.colors;
  return (
    <Cell style={style}>
      <Key
        {...holdEvents(start, end)}
        accessibilityRole="button"
        accessibilityLabel="Delete"
        accessibilityHint="Removes the last digit. Hold to delete repeatedly."
        onPress={press}
        className={KEY}
      >
        <MavuIcon
          name="backspace"
          size={presentation.iconSize}
          allowFontScaling={false}
          color={[background.neutral.weakest, icon.neutral.stronger]}
        />
      </Key>
    </Cell>
  );
}
