/*
 * Draws the footer buttons that the steps have registered in the portal store, and decides when
 * they can be seen and pressed. The host subscribes to the store, and a small hook keeps the last
 * buttons mounted while they fade out. Visibility depends on the live registration and on the
 * transition phase, whereas the content comes from the retained snapshot. `useStepPresses` then
 * tells whether presses count yet and supplies a shield, which is laid over the buttons while they
 * are visible.
 */
import { useEffect, useState, useSyncExternalStore } from "react";
import { View } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useInsets, useReducedMotion } from "#/src/platform/window";
import type { CtaPortalSnapshot, CtaPortalStore, CtaPrimaryProps, CtaSecondaryProps } from "./cta-store";
import {
  getOnboardingFooterClosedPadding,
  getOnboardingFooterDockHeight,
  ONBOARDING_FOOTER_CTA_LANE_PADDING_HORIZONTAL,
  ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP,
} from "./layout-metrics";
import { OnboardingPrimaryButton, WelcomePrimaryButton } from "./primary-button";
import { useStepPresses } from "./step-presses";
import { useOnboardingTransitionPhase } from "./transition";
import { useOnboardingSkipForNowCtaLabelTextProps } from "./typography";

/**
 * The entrance takes 160 ms, after the step's own delay if it has one.
 */
const ENTER_MS = 160;
const EXIT_MS = 120;
/**
 * Must not be shorter than `EXIT_MS`, or the buttons would vanish in the middle of their fade. Now
 * it leaves 140 - 120 = 20 ms to spare.
 */
const RETAINED_MS = 140;
const CTA_EXIT_TRANSLATE_Y = 10;
const EASE_OUT_CUBIC = cubicBezier(1 / 3, 1, 2 / 3, 1);

const hasButtons = ({ primary, secondary }: CtaPortalSnapshot) => Boolean(primary ?? secondary);

/** Keeps buttons that are no longer registered until they have faded out. */
function useShownButtons(registered: CtaPortalSnapshot): CtaPortalSnapshot {
  // One button is enough to count as present. The retained snapshot matters only when both slots
  // are empty.
  const present = hasButtons(registered);
  const [shown, setShown] = useState(registered);
  // Sets state during render, so that the last snapshot with buttons is remembered without an
  // extra commit. The comparison stops the rerender from setting it again without end.
  if (present && shown !== registered) setShown(registered);
  // Once both slots are empty, the remembered buttons are dropped after 140 ms. If buttons are
  // registered again before that, the cleanup cancels the timer.
  useEffect(() => {
    if (present) return;
    const timer = setTimeout(() => setShown(registered), RETAINED_MS);
    return () => clearTimeout(timer);
  }, [present, registered]);
  // Returns the live snapshot while there is any button, so when only one of two is removed, it
  // disappears at once, without a fade.
  return present ? registered : shown;
}

/**
 * `ownerKey` selects the button's look: "welcome" gets the welcome button, any other value or none
 * the usual one. Only the usual one receives `labelRole`, which is why that is kept out of the
 * shared props.
 */
function PrimaryCta({ props, testID }: { props: CtaPrimaryProps; testID?: string }) {
  const { onPress, disabled, loading, accessibilityLabel, accessibilityHint, labelRole, children } = props;
  const button = { onPress, disabled, loading, accessibilityLabel, accessibilityHint, testID, children };
  return props.ownerKey === "welcome" ? (
    <WelcomePrimaryButton {...button} />
  ) : (
    <OnboardingPrimaryButton {...button} labelRole={labelRole} />
  );
}

function SecondaryCta({ props, testID }: { props: CtaSecondaryProps; testID?: string }) {
  const label = useOnboardingSkipForNowCtaLabelTextProps();
  return (
    <Pressable
      role="button"
      accessibilityHint={props.accessibilityHint}
      disabled={props.disabled}
      hitSlop={{ top: 8, bottom: 8, left: 12, right: 12 }}
      onPress={props.onPress}
      className="mt-3 min-h-11 items-center justify-center self-center rounded-full px-4 active:opacity-60"
      testID={testID}
    >
      <Text variant="body1Normal" {...label} className="text-center text-neutral-strongest">
        {props.children}
      </Text>
    </Pressable>
  );
}

/** Shows the current step's buttons at the bottom of the screen. */
export function CtaHost({ store, testID }: { store: CtaPortalStore; testID?: string }) {
  // The store returns the same snapshot object until something changes, as `useSyncExternalStore`
  // requires. Otherwise it would render in a loop.
  const registered = useSyncExternalStore(store.subscribe, store.getSnapshot, store.getSnapshot);
  const { primary, secondary } = useShownButtons(registered);
  // Looks at the live registration, not at the retained buttons. These therefore start to fade in
  // the very render in which the registration is gone. Buttons that are registered during a
  // transition stay hidden until the phase is idle.
  const visible = useOnboardingTransitionPhase() === "idle" && hasButtons(registered);

  const reducedMotion = useReducedMotion();
  // The delay postpones both the fade and the presses. With 290 ms, the entrance passed to
  // `useStepPresses` is 290 + 160 = 450 ms; with no delay it is 0, not 160.
  const { enterDelayMs = 0, signs } = primary?.props ?? {};
  const delayMs = reducedMotion ? 0 : enterDelayMs;
  // With reduced motion, the buttons appear with no delay and no fade, but the wait before they
  // take presses is not shortened.
  const enterMs = reducedMotion ? 0 : ENTER_MS;
  // The full delay also with reduced motion: the user needs the same time to read.
  const { takesPresses: interactive, shield } = useStepPresses({
    isShown: visible,
    entranceMs: enterDelayMs && enterDelayMs + ENTER_MS,
    signs,
  });
  /** Ignores early presses of a key, too, which would reach a focused button under the shield. */
  const guarded = <Props extends CtaSecondaryProps>(props: Props): Props => ({
    ...props,
    onPress: interactive ? props.onPress : undefined,
  });

  const { bottom } = useInsets();
  // Needs a capital letter, since JSX would take a lowercase name for a built-in element.
  const BeforePrimary = primary?.props.beforePrimary;
  // With the testID "footer", the primary button gets "footer.cta.primary", unless its props bring
  // a testID of their own. Without a testID on the host, the parts get none either.
  const partID = (name: string) => testID && `${testID}.${name}`;
  return (
    <View
      pointerEvents="box-none"
      testID={testID}
      style={{
        minHeight: getOnboardingFooterDockHeight(bottom),
        paddingTop: ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP,
        paddingHorizontal: ONBOARDING_FOOTER_CTA_LANE_PADDING_HORIZONTAL,
        paddingBottom: getOnboardingFooterClosedPadding(bottom),
      }}
    >
      <Animated.View
        testID={partID("content")}
        pointerEvents={interactive ? "box-none" : "none"}
        aria-hidden={!interactive}
        importantForAccessibility={interactive ? "auto" : "no-hide-descendants"}
        style={{
          opacity: visible ? 1 : 0,
          transform: [{ translateY: visible ? 0 : CTA_EXIT_TRANSLATE_Y }],
          transitionProperty: ["opacity", "transform"],
          transitionDuration: visible ? enterMs : EXIT_MS,
          transitionDelay: visible ? delayMs : 0,
          transitionTimingFunction: EASE_OUT_CUBIC,
        }}
      >
        {BeforePrimary ? <BeforePrimary /> : null}
        {primary ? (
          <PrimaryCta
            key={`${primary.id}:${primary.props.testID ?? ""}`}
            props={guarded(primary.props)}
            testID={primary.props.testID ?? partID("cta.primary")}
          />
        ) : null}
        {secondary ? (
          <SecondaryCta
            props={guarded(secondary.props)}
            testID={secondary.props.testID ?? partID("cta.secondary")}
          />
        ) : null}
        {primary?.props.accessory}
      </Animated.View>
      {visible ? shield : null}
    </View>
  );
}
