/*
 * Draws a thin two-coloured bar with a larger thumb on top, at the fraction and offset that
 * `SliderFrame` hands to its child function.
 */
import { View } from "react-native";
import { SLIDER_HEIGHT, SliderFrame, type SliderValueProps } from "#/src/design-system/slider-frame";
import { useTheme } from "#/src/design-system/theme";

const TRACK_HEIGHT = 6;
/**
 * The frame gets the width as well, to place the thumb. Half the height, 14, rounds the ends into
 * a pill.
 */
const THUMB = { width: 44, height: 28 };
/** Above 0, since `flex: 0` would not share the width. */
const MIN_TRACK_WEIGHT = 0.0001;

/**
 * The two parts of the bar share its width by flex weight: a fraction of 0.25 gives 0.25 and 0.75.
 * At 0 or 1 the empty part keeps a weight of 0.0001, too little to see.
 */
export function VoicemailProgressSlider(props: SliderValueProps) {
  const { text, background } = useTheme().tokens.colors;
  return (
    <SliderFrame {...props} thumbWidth={THUMB.width}>
      {({ fraction, thumbX }) => (
        <>
          <View
            className="absolute inset-x-0 flex-row overflow-hidden"
            style={{
              top: (SLIDER_HEIGHT - TRACK_HEIGHT) / 2,
              height: TRACK_HEIGHT,
              borderRadius: TRACK_HEIGHT / 2,
            }}
          >
            <View
              style={{ flex: Math.max(fraction, MIN_TRACK_WEIGHT), backgroundColor: text.brand.strong }}
            />
            <View
              style={{
                flex: Math.max(1 - fraction, MIN_TRACK_WEIGHT),
                backgroundColor: background.neutral.weak,
              }}
            />
          </View>
          <View
            className="absolute"
            style={{
              ...THUMB,
              left: thumbX,
              top: (SLIDER_HEIGHT - THUMB.height) / 2,
              borderRadius: THUMB.height / 2,
              backgroundColor: "#FFFFFF",
              boxShadow: "0 2px 8px rgba(0, 0, 0, 0.28)",
            }}
          />
        </>
      )}
    </SliderFrame>
  );
}
