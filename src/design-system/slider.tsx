import { View } from "react-native";
import { SLIDER_HEIGHT, SliderFrame, type SliderValueProps } from "./slider-frame";
import { useTheme } from "./theme";

const TRACK_HEIGHT = 16;
const HANDLE_WIDTH = 4;
const HANDLE_GAP = 6;
const TICK_SIZE = 4;

interface SliderProps extends SliderValueProps {
  /** The colour of the handle and the active track. */
  tint?: string;
}

export function Slider({ tint, ...props }: SliderProps) {
  const { background } = useTheme().tokens.colors;
  const color = tint ?? background.brand.stronger.enabled;
  const track = {
    position: "absolute",
    top: (SLIDER_HEIGHT - TRACK_HEIGHT) / 2,
    height: TRACK_HEIGHT,
  } as const;
  const outer = TRACK_HEIGHT / 2;
  const inner = 2;

  return (
    <SliderFrame {...props} thumbWidth={HANDLE_WIDTH}>
      {({ fraction, width, thumbX: handleX, sliding, intervals }) => (
        <>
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
                width: Math.max(0, width - HANDLE_WIDTH - handleX - HANDLE_GAP),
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
                  top: (SLIDER_HEIGHT - TICK_SIZE) / 2,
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
              height: SLIDER_HEIGHT,
              borderRadius: HANDLE_WIDTH / 2,
              backgroundColor: color,
            }}
          />
        </>
      )}
    </SliderFrame>
  );
}
