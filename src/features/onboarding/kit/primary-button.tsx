/*
 * Draws the filled pill button of the onboarding steps in its resting, pressed, disabled and
 * loading looks. Two exported wrappers choose the padding and whether changes are animated, and
 * PillButton does the rest. On each render it derives colours, opacities and durations from the
 * disabled, loading and pressed flags and hands them to Reanimated as style transitions. It keeps
 * the pressed flag itself, while the caller owns the other two.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { busy } from "#/src/design-system/busy";
import { Pressable } from "#/src/design-system/pressable";
import { Spinner } from "#/src/design-system/spinner";
import { AnimatedText } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { compactValue, ONBOARDING_PRIMARY_CTA_MIN_HEIGHT, useCompactLayout } from "./layout-metrics";
import { type CtaLabelRole, useOnboardingPrimaryCtaLabelTextProps } from "./typography";

const COLOR_MS = 160;
const LOADING_MS = 120;
/**
 * One easing shared by all the transitions here, slow at both ends, and created once instead of on
 * each render.
 */
const STANDARD_EASING = cubicBezier(0.65, 0, 0.35, 1);
const DISABLED_CONTENT_OPACITY = 0.48;
const PADDING_VERTICAL = 16;
const COMPACT_PADDING_VERTICAL = 10;

/**
 * Builds the style entry that animates one property. In a style array a later transition would
 * replace an earlier one, so a view takes one at most, and two independent fades need two nested
 * views.
 */
const transition = (
  transitionProperty: "backgroundColor" | "color" | "opacity",
  transitionDuration: number,
) => ({
  transitionProperty,
  transitionDuration,
  transitionTimingFunction: STANDARD_EASING,
});

interface OnboardingButtonProps {
  onPress?: () => void;
  disabled?: boolean;
  loading?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  testID?: string;
  children?: ReactNode;
}

interface PillButtonProps extends OnboardingButtonProps {
  labelRole?: CtaLabelRole;
  paddingVertical: number;
  animated: boolean;
}

function PillButton({
  onPress,
  disabled = false,
  loading = false,
  accessibilityLabel,
  accessibilityHint,
  testID,
  labelRole,
  paddingVertical,
  animated,
  children,
}: PillButtonProps) {
  const { colors, radius, shadows } = useTheme().tokens;
  const pill = { borderRadius: radius["4xl"] };
  const label = useOnboardingPrimaryCtaLabelTextProps(labelRole);
  const [pressed, setPressed] = useState(false);
  const inert = disabled || loading;
  // Loading wins over disabled. With both set, the button takes no presses but keeps its full
  // colours and shows the spinner.
  const looksDisabled = disabled && !loading;

  const colorMs = animated ? COLOR_MS : 0;
  const loadingMs = animated ? LOADING_MS : 0;
  // A button turns grey at once when it is disabled. Only the way back is animated.
  const surfaceMs = looksDisabled ? 0 : colorMs;
  const { strong, stronger } = colors.background.secondary;
  // A finger may still be down when loading starts, so the pressed flag alone isn't enough: an
  // inert button gives up its pressed colour.
  const backgroundColor = looksDisabled
    ? colors.background.neutral.weakest
    : pressed && !inert
      ? stronger.enabled
      : strong.enabled;
  const contentColor = looksDisabled ? colors.text.neutral.weak : colors.text.onsecondary.strongest;

  // The shadow is a view of its own, so that it can fade while the pill changes colour. Inside,
  // the outer opacity dims the whole content, and the inner ones fade between label and spinner.
  // While loading, the label stays in the layout at opacity 0, so the button keeps its size. An
  // animated button keeps its spinner mounted to let it fade; otherwise the spinner exists only
  // while loading.
  return (
    <View>
      <Animated.View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          pill,
          { boxShadow: shadows.lg.boxShadow, opacity: looksDisabled ? 0 : 1 },
          transition("opacity", surfaceMs),
        ]}
      />
      <Animated.View
        style={[pill, styles.clip, { backgroundColor }, transition("backgroundColor", surfaceMs)]}
      >
        <Pressable
          role="button"
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          aria-disabled={inert}
          {...busy(loading)}
          disabled={inert}
          testID={testID}
          onPress={onPress}
          onPressIn={() => setPressed(true)}
          onPressOut={() => setPressed(false)}
          className="items-center justify-center rounded-full px-6 web:focus-visible:-outline-offset-4"
          style={{ minHeight: ONBOARDING_PRIMARY_CTA_MIN_HEIGHT, paddingVertical }}
        >
          <Animated.View
            style={[
              { opacity: looksDisabled ? DISABLED_CONTENT_OPACITY : 1 },
              transition("opacity", colorMs),
            ]}
          >
            <Animated.View style={[{ opacity: loading ? 0 : 1 }, transition("opacity", loadingMs)]}>
              <AnimatedText
                variant="ppmoriHeadingTitle"
                {...label}
                className="text-center"
                style={[label.style, { color: contentColor }, transition("color", colorMs)]}
              >
                {children}
              </AnimatedText>
            </Animated.View>
            {animated || loading ? (
              <Animated.View
                aria-hidden={!loading}
                style={[
                  StyleSheet.absoluteFill,
                  styles.center,
                  { opacity: loading ? 1 : 0 },
                  transition("opacity", loadingMs),
                ]}
              >
                <Spinner animating={loading} hidesWhenStopped={false} color={contentColor} />
              </Animated.View>
            ) : null}
          </Animated.View>
        </Pressable>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  clip: { overflow: "hidden" },
  center: { alignItems: "center", justifyContent: "center" },
});

/**
 * Spreads the caller's props first, so that they can't replace the animation or the padding, which
 * compactValue works out from 16, 10 and the window's spacing factor.
 */
export function OnboardingPrimaryButton(props: OnboardingButtonProps & { labelRole?: CtaLabelRole }) {
  const { spacingFactor } = useCompactLayout();
  return (
    <PillButton
      {...props}
      animated
      paddingVertical={compactValue(PADDING_VERTICAL, COMPACT_PADDING_VERTICAL, spacingFactor)}
    />
  );
}

/** The welcome screen's button, without animated colours and with the same size in every window. */
export const WelcomePrimaryButton = (props: OnboardingButtonProps) => (
  <PillButton {...props} animated={false} paddingVertical={PADDING_VERTICAL} />
);
