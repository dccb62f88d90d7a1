import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from "react";
import { View, type ViewProps } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";

export const SLIDER_HEIGHT = 44;
/** A continuous slider moves by a tenth of its range when a screen reader or the arrow keys adjust it. */
const CONTINUOUS_ADJUSTMENTS = 10;
/** A press of up to this length moves the thumb. */
const TAP_MAX_MS = 60_000;
const ARROWS: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

export interface SliderValueProps extends Omit<ViewProps, "children"> {
  min: number;
  max: number;
  /** Without it every value between the ends can be chosen. */
  step?: number;
  value: number;
  onValueChange: (value: number) => void;
  onSlidingComplete?: (value: number) => void;
}

/** The steps between the two ends; 0 for a continuous slider. */
function getSliderIntervals({ min, max, step }: Pick<SliderValueProps, "min" | "max" | "step">): number {
  return step && max > min ? Math.round((max - min) / step) : 0;
}

interface SliderFrameProps extends SliderValueProps {
  thumbWidth: number;
  /** Draws the slider: `fraction` of the way is done, and `thumbX` is where the thumb begins. */
  children: (state: {
    fraction: number;
    width: number;
    thumbX: number;
    sliding: boolean;
    intervals: number;
  }) => ReactNode;
}

/** What every slider does under the finger, the keys and a screen reader; its look is the caller's. */
export function SliderFrame({
  min,
  max,
  step,
  value,
  onValueChange,
  onSlidingComplete,
  thumbWidth,
  children,
  ...props
}: SliderFrameProps) {
  const [width, setWidth] = useState(0);
  const [sliding, setSliding] = useState(false);
  // The value shown: it follows the finger even before the caller passes the new `value`.
  const [latest, setLatest] = useState(value);
  const [given, setGiven] = useState(value);
  if (given !== value) {
    setGiven(value);
    setLatest(value);
  }

  const range = max - min;
  const intervals = getSliderIntervals({ min, max, step });
  const fraction = range > 0 ? Math.min(Math.max((latest - min) / range, 0), 1) : 0;
  const travel = Math.max(0, width - thumbWidth);

  const valueAt = (x: number) => {
    const at = travel > 0 ? Math.min(Math.max((x - thumbWidth / 2) / travel, 0), 1) : 0;
    return min + (intervals ? Math.round(at * intervals) / intervals : at) * range;
  };
  // The value last reported to the caller. A ref, because several moves may come before the next render.
  const reported = useRef(value);
  useEffect(() => {
    reported.current = latest;
  }, [latest]);
  const moveTo = (next: number) => {
    if (next !== reported.current) {
      reported.current = next;
      setLatest(next);
      onValueChange(next);
    }
  };
  const finishAt = (next: number) => {
    moveTo(next);
    onSlidingComplete?.(next);
  };

  const pan = Gesture.Pan()
    .runOnJS(true)
    .activeOffsetX([-4, 4])
    .failOffsetY([-12, 12])
    .onStart(({ x }) => {
      setSliding(true);
      moveTo(valueAt(x));
    })
    .onUpdate(({ x }) => moveTo(valueAt(x)))
    .onEnd(({ x }) => finishAt(valueAt(x)))
    .onFinalize(() => setSliding(false));
  const tap = Gesture.Tap()
    .maxDuration(TAP_MAX_MS)
    .runOnJS(true)
    .onEnd(({ x }) => finishAt(valueAt(x)));

  const adjust = (direction: number) => {
    const change = range / (intervals || CONTINUOUS_ADJUSTMENTS);
    finishAt(Math.min(Math.max(latest + direction * change, min), max));
  };
  const arrowKeys = {
    onKeyDown(event: KeyboardEvent) {
      const direction = ARROWS[event.key];
      if (!direction) return;
      event.preventDefault();
      adjust(direction);
    },
  };

  return (
    <GestureDetector gesture={Gesture.Race(pan, tap)}>
      <View
        accessible
        tabIndex={0}
        role="slider"
        aria-valuemin={min}
        aria-valuemax={max}
        aria-valuenow={latest}
        accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
        onAccessibilityAction={({ nativeEvent }) => adjust(nativeEvent.actionName === "increment" ? 1 : -1)}
        {...arrowKeys}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        {...props}
        style={[{ height: SLIDER_HEIGHT, alignSelf: "stretch" }, props.style]}
      >
        {children({ fraction, width, thumbX: fraction * travel, sliding, intervals })}
      </View>
    </GestureDetector>
  );
}
