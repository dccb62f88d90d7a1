import { useEffect } from "react";
import Animated, {
  Easing,
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useReducedMotion } from "#/src/platform/window";

const PHASE_IDLE = 0;
const PHASE_FILLED = 1;
const CHANGE_MS = 160;
const CASCADE_STEP_MS = 70;
const POP_SCALE = 1.06;

interface OtpCellProps {
  char: string;
  index: number;
  isActive: boolean;
  isComplete: boolean;
  errorMode: boolean;
  successMode: boolean;
  disabled: boolean;
  testID?: string;
}

/** Animates the cell's border colour and size. When the code is complete, the cells light up one after another. */
function useCellMotion({
  index,
  isActive,
  isComplete,
  errorMode,
  successMode,
}: Omit<OtpCellProps, "char" | "disabled" | "testID">) {
  const phase = useSharedValue(PHASE_IDLE);
  const scale = useSharedValue(1);
  const isStill = useReducedMotion();

  useEffect(() => {
    const isLit = !errorMode && (isComplete || successMode);
    if (!isLit) {
      const duration = isStill && !errorMode ? 0 : CHANGE_MS;
      phase.set(withTiming(isActive && !errorMode ? PHASE_FILLED : PHASE_IDLE, { duration }));
      scale.set(withTiming(1, { duration }));
      return;
    }
    if (isStill) {
      phase.set(PHASE_FILLED);
      scale.set(1);
      return;
    }
    const delay = index * CASCADE_STEP_MS;
    phase.set(
      withDelay(delay, withTiming(PHASE_FILLED, { duration: 240, easing: Easing.out(Easing.cubic) })),
    );
    scale.set(
      withDelay(
        delay,
        withSequence(
          withTiming(POP_SCALE, { duration: 150, easing: Easing.out(Easing.quad) }),
          withTiming(1, { duration: 220, easing: Easing.out(Easing.cubic) }),
        ),
      ),
    );
  }, [errorMode, index, isActive, isComplete, successMode, isStill, phase, scale]);

  return { phase, scale };
}

export function OtpCell({ char, disabled, testID, ...state }: OtpCellProps) {
  const { phase, scale } = useCellMotion(state);
  const { border } = useTheme().tokens.colors;
  const lit = border.secondary.strong;
  const unlit = state.errorMode ? border.danger.strong.enabled : "transparent";
  const style = useAnimatedStyle(() => ({
    borderColor: interpolateColor(phase.get(), [PHASE_IDLE, PHASE_FILLED], [unlit, lit]),
    transform: [{ scale: scale.get() }],
  }));

  return (
    <Animated.View
      testID={testID}
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className={cn(
        "h-[57px] w-[49px] items-center justify-center rounded-2xl border bg-transparent-fills-thick",
        disabled && "opacity-40",
      )}
      style={style}
    >
      <Text variant="title3High" className="text-neutral-strongest">
        {char || (state.isActive ? "|" : "")}
      </Text>
    </Animated.View>
  );
}
