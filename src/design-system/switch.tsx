/*
 * Draws an on/off switch whose state belongs to the caller: a press hands the opposite of `value`
 * to `onValueChange`, and the switch doesn't flip until a new `value` comes back in. The track and
 * the thumb are two absolutely placed layers inside the pressable, and their colours, sizes and
 * places are worked out anew from `value` and the pressed state on each render.
 */
import { Pressable } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { useTheme } from "./theme";

const TRACK = { width: 52, height: 32, border: 2 };
/**
 * Diameters of the thumb. The drawn corner radius is half the largest, 14, which is enough to keep
 * the smaller two round as well, so the radius needs no transition.
 */
const THUMB = { on: 24, off: 16, pressed: 28 };

const MOTION = { transitionDuration: 200, transitionTimingFunction: cubicBezier(0.2, 0, 0, 1) } as const;

export interface SwitchProps {
  value: boolean;
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  /** The track's colour when on. */
  tint?: string;
  testID?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
}

export function Switch({
  value,
  onValueChange,
  disabled = false,
  tint,
  testID,
  accessibilityLabel,
  accessibilityHint,
}: SwitchProps) {
  const { background } = useTheme().tokens.colors;
  const trackColor = value ? (tint ?? background.brand.stronger.enabled) : background.brand.stronger.disabled;

  return (
    <Pressable
      role="switch"
      aria-checked={value}
      aria-disabled={disabled}
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      testID={testID}
      disabled={disabled}
      hitSlop={6}
      onPress={() => onValueChange?.(!value)}
      style={{
        width: TRACK.width,
        height: TRACK.height,
        borderRadius: TRACK.height / 2,
        opacity: disabled ? 0.4 : 1,
      }}
    >
      {({ pressed }) => {
        const thumb = pressed ? THUMB.pressed : value ? THUMB.on : THUMB.off;
        // The thumb is placed by its centre, 36 when on and 16 when off, so it grows evenly to all
        // sides under a finger: switched off, `left` goes from 8 to 2 while `top` goes from 8 to
        // 2.
        const centre = value ? TRACK.width - TRACK.height / 2 : TRACK.height / 2;
        return (
          <>
            <Animated.View
              style={{
                position: "absolute",
                inset: 0,
                borderRadius: TRACK.height / 2,
                borderWidth: TRACK.border,
                backgroundColor: trackColor,
                borderColor: value ? trackColor : background.neutral.weak,
                transitionProperty: ["backgroundColor", "borderColor"],
                ...MOTION,
              }}
            />
            <Animated.View
              style={{
                position: "absolute",
                top: (TRACK.height - thumb) / 2,
                left: centre - thumb / 2,
                width: thumb,
                height: thumb,
                borderRadius: THUMB.pressed / 2,
                backgroundColor: background.beige.weakest,
                transitionProperty: ["top", "left", "width", "height"],
                ...MOTION,
              }}
            />
          </>
        );
      }}
    </Pressable>
  );
}
