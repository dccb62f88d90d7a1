/*
 * Asks for a verdict on the transcription and plays the closing animation. The parent owns the
 * answer: a press only calls `onRatePress`, and the rest follows once `rateState` comes back set.
 * Then the question fades out, the thanks slide in over it, and the whole bar fades away. The bar
 * stays mounted but invisible afterwards, so it has to let touches through.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { Pressable, StyleSheet, View } from "react-native";
import Animated, { cubicBezier, FadeIn } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { toggled } from "#/src/design-system/toggled";
import { VoicemailTranscriptionRating } from "./use-voicemail-rate-transcription";

const BAR_FADE_IN_DELAY = 300;
/**
 * Serves twice: it delays the fade of the question and the slide of the icon, so that both start
 * 150 ms after the rating.
 */
const RATE_VIEW_FADE_IN_DELAY = 150;
const THANKS_SLIDE_IN_LENGTH = 500;
const THANKS_TEXT_TRANSITION_DELAY = 200;
/**
 * Added to the 150 ms above: the bar starts to fade 3150 ms after the rating and is gone at 3350.
 */
const THANKS_VIEW_TRANSITION_DELAY = 3000;
const SLIDE_DISTANCE = 25;
const EASE_OUT_CUBIC = cubicBezier(1 / 3, 1, 2 / 3, 1);

/**
 * Style for an opacity that moves whenever `isShown` flips. Duration and delay hold for both
 * directions.
 */
const fade = (isShown: boolean, duration: number, delay = 0) => ({
  opacity: isShown ? 1 : 0,
  transitionProperty: "opacity" as const,
  transitionDuration: duration,
  transitionDelay: delay,
  transitionTimingFunction: "ease-out" as const,
});

/**
 * Keyframes that run once when the view mounts. The fill mode `both` applies the first frame
 * during the delay too; without it the view would stand in its final place, then jump down by 25
 * and slide up.
 */
const slideIn = (delay: number) => ({
  animationName: {
    from: { opacity: 0, transform: [{ translateY: SLIDE_DISTANCE }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  animationDuration: THANKS_SLIDE_IN_LENGTH,
  animationDelay: delay,
  animationFillMode: "both" as const,
  animationTimingFunction: EASE_OUT_CUBIC,
});

interface RateProps {
  /**
   * Undefined means not rated yet; a set value locks both buttons.
   */
  rateState?: VoicemailTranscriptionRating;
  onRatePress: (rating: VoicemailTranscriptionRating) => void;
}

function RateButton({
  rating,
  rateState,
  onRatePress,
}: RateProps & { rating: VoicemailTranscriptionRating }) {
  const { t } = useLingui();
  const isGood = rating === VoicemailTranscriptionRating.Good;
  // Only the chosen button looks selected, though both are disabled after the rating, so an answer
  // can't be changed here.
  const selected = rateState === rating;
  return (
    <Pressable
      role="button"
      testID={`voicemail-rate-${rating}`}
      accessibilityLabel={isGood ? t`Yes, the transcript was accurate` : t`No, the transcript was inaccurate`}
      accessibilityHint={
        isGood ? t`Marks the transcription as accurate` : t`Marks the transcription as inaccurate`
      }
      {...toggled(selected)}
      disabled={rateState !== undefined}
      onPress={() => onRatePress(rating)}
      className={cn(
        "size-11 items-center justify-center rounded-full border border-border-neutral-weak",
        isGood ? "active:border-transparent active:bg-success-weak-enabled" : "active:bg-neutral-weak",
        selected && (isGood ? "border-transparent bg-success-weak-enabled" : "bg-neutral-weak"),
      )}
    >
      <MavuIcon
        name={isGood ? "thumbs-up" : "thumbs-down"}
        maxDimensions={28}
        className={isGood && selected ? "text-icon-success-strong" : "text-icon-neutral-strong"}
      />
    </Pressable>
  );
}

/** Thanks the user, once the transcription is rated. */
function Thanks({ isShown }: { isShown: boolean }) {
  // The outer view is there from the start, and its content is mounted with the rating. That
  // starts the slides at the right moment and gives screen readers a change in a live region to
  // announce.
  const { secondary } = useTheme().tokens.colors.icon;
  return (
    <Animated.View
      accessibilityLiveRegion="polite"
      aria-live="polite"
      className="pointer-events-none flex-row items-center justify-center gap-2 px-4"
      style={[StyleSheet.absoluteFill, fade(isShown, 150)]}
    >
      {isShown ? (
        <>
          <Animated.View style={slideIn(RATE_VIEW_FADE_IN_DELAY)}>
            <MavuIcon name="toast-success-filled" size={24} color={[secondary.strong, "#FFFFFF"]} />
          </Animated.View>
          <Animated.View className="shrink" style={slideIn(THANKS_TEXT_TRANSITION_DELAY)}>
            <Text variant="subheadingNormal" maxFontSize={20} className="text-neutral-strongest">
              <Trans>Thank you for your feedback!</Trans>
            </Text>
          </Animated.View>
        </>
      ) : null}
    </Animated.View>
  );
}

/** Asks whether the transcription was right, thanks for the answer, and disappears. */
export function VoicemailRateTranscription(props: RateProps) {
  // The question is gone after 450 ms, a delay of 150 and a fade of 300, while the thanks are
  // fully in after 700, a delay of 200 and a slide of 500.
  const isRated = props.rateState !== undefined;
  return (
    <Animated.View
      entering={FadeIn.delay(BAR_FADE_IN_DELAY)}
      className={isRated ? "pointer-events-none" : undefined}
    >
      <Animated.View style={fade(!isRated, 200, RATE_VIEW_FADE_IN_DELAY + THANKS_VIEW_TRANSITION_DELAY)}>
        <View className="min-h-[60px] justify-center rounded-[28px] border border-border-neutral-weaker bg-neutral-strong shadow-light">
          <Animated.View
            className="flex-row items-center gap-2 py-2 pr-2 pl-5"
            style={fade(!isRated, 300, RATE_VIEW_FADE_IN_DELAY)}
          >
            <Text variant="subheadingNormal" maxFontSize={20} className="flex-1 text-neutral-strongest">
              <Trans>Was this accurate?</Trans>
            </Text>
            <RateButton {...props} rating="good" />
            <RateButton {...props} rating="bad" />
          </Animated.View>
          <Thanks isShown={isRated} />
        </View>
      </Animated.View>
    </Animated.View>
  );
}
