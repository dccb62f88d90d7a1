import { type KeyboardEvent, useEffect, useRef, useState } from "react";
import { View, type ViewProps } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "./theme";

const HEIGHT = 44;
const TRACK_HEIGHT = 16;
const HANDLE_WIDTH = 4;
const HANDLE_GAP = 6;
const TICK_SIZE = 4;
/** A continuous slider moves by a tenth of its range when a screen reader or the arrow keys adjust it. */
const CONTINUOUS_ADJUSTMENTS = 10;
const ARROWS: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

export interface SliderProps extends Omit<ViewProps, "children"> {
  min: number;
  max: number;
  /** Without it every value between the ends can be chosen. */
  step?: number;
  value: number;
  onValueChange: (value: number) => void;
  onSlidingComplete?: (value: number) => void;
  /** The colour of the handle and the active track. */
  tint?: string;
}

/** The steps between the two ends; 0 for a continuous slider. */
export function getSliderIntervals({ min, max, step }: Pick<SliderProps, "min" | "max" | "step">): number {
  return step && max > min ? Math.round((max - min) / step) : 0;
}

export function Slider({
  min,
  max,
  step,
  value,
  onValueChange,
  onSlidingComplete,
  tint,
  ...props
}: SliderProps) {
  const { background } = useTheme().tokens.colors;
  const color = tint ?? background.brand.stronger.enabled;
  const [width, setWidth] = useState(0);
  const [sliding, setSliding] = useState(false);
  // The value shown follows the finger even before the caller has taken it over.
  const [latest, setLatest] = useState(value);
  const [given, setGiven] = useState(value);
  if (given !== value) {
    setGiven(value);
    setLatest(value);
  }

  const range = max - min;
  const intervals = getSliderIntervals({ min, max, step });
  const fraction = range > 0 ? Math.min(Math.max((latest - min) / range, 0), 1) : 0;
  const travel = Math.max(0, width - HANDLE_WIDTH);

  const valueAt = (x: number) => {
    const at = travel > 0 ? Math.min(Math.max((x - HANDLE_WIDTH / 2) / travel, 0), 1) : 0;
    return min + (intervals ? Math.round(at * intervals) / intervals : at) * range;
  };
  // Several moves may come before the next render.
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

  const handleX = fraction * travel;
  const track = {
    position: "absolute",
    top: (HEIGHT - TRACK_HEIGHT) / 2,
    height: TRACK_HEIGHT,
  } as const;
  const outer = TRACK_HEIGHT / 2;
  const inner = 2;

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
        style={[{ height: HEIGHT, alignSelf: "stretch" }, props.style]}
      >
        <View
          style={[
            track,
            {
              left: 0,
              width: Math.max(0, handleX - HANDLE_GAP),
              backgroundColor: color,
              borderTopLeftRadius: outer,
              borderBottomLeftRadius: outer,
              borderTopRightRadius: inner,
              borderBottomRightRadius: inner,
            },
          ]}
        />
        <View
          style={[
            track,
            {
              right: 0,
              width: Math.max(0, travel - handleX - HANDLE_GAP),
              backgroundColor: background.neutral.weak,
              borderTopLeftRadius: inner,
              borderBottomLeftRadius: inner,
              borderTopRightRadius: outer,
              borderBottomRightRadius: outer,
            },
          ]}
        />
        {Array.from({ length: intervals ? intervals + 1 : 0 }, (_, index) => {
          const at = index / intervals;
          // The outer ticks stand within the track's round ends, and none shows through the gap.
          const x = outer + at * (width - 2 * outer);
          if (Math.abs(x - handleX - HANDLE_WIDTH / 2) < HANDLE_GAP + TICK_SIZE) return null;
          return (
            <View
              key={at}
              style={{
                position: "absolute",
                left: x - TICK_SIZE / 2,
                top: (HEIGHT - TICK_SIZE) / 2,
                width: TICK_SIZE,
                height: TICK_SIZE,
                borderRadius: TICK_SIZE / 2,
                backgroundColor: at <= fraction ? background.beige.weakest : color,
              }}
            />
          );
        })}
        <View
          style={{
            position: "absolute",
            left: handleX + (sliding ? HANDLE_WIDTH / 4 : 0),
            width: sliding ? HANDLE_WIDTH / 2 : HANDLE_WIDTH,
            height: HEIGHT,
            borderRadius: HANDLE_WIDTH / 2,
            backgroundColor: color,
          }}
        />
      </View>
    </GestureDetector>
  );
}
