/*
 * Runs the onboarding steps in a loop, with the real providers, top bar and footer but with the
 * route's `step` parameter in place of a state machine. Finishing a step or going back computes
 * the neighbour's name, begins a transition, changes the parameter and ends the transition by
 * timer. The providers stand outside the flow, because the top bar, the step and the footer share
 * their state through them.
 */
import { useLocalSearchParams, useRouter } from "expo-router";
import { View } from "react-native";
import { BackChevron } from "#/src/design-system/header";
import { Text } from "#/src/design-system/text";
import { useInsets } from "#/src/platform/window";
import { PersistentFooterHost } from "../../shell/persistent-footer-host";
import {
  BackNavigationProvider,
  CtaPortal,
  ONBOARDING_STACK_ANIMATION_DURATION_MS,
  ONBOARDING_TOP_BAR_CONTENT_HEIGHT,
  OnboardingTopBarTitleProvider,
  OnboardingTransitionProvider,
  useBackNavigationLocked,
  useBackOverride,
  useOnboardingTopBarTitle,
  useOnboardingTransitionController,
} from "..";
import { STEPS } from "./steps";

/**
 * The order of the keys in `STEPS` is the order of the demo.
 */
const NAMES = Object.keys(STEPS);

function TopBar({ onBack }: { onBack: () => void }) {
  const locked = useBackNavigationLocked();
  // A step's own back handler takes precedence over going to the previous step. While a lock is
  // held, the chevron is dimmed and its presses are dropped.
  const back = useBackOverride() ?? onBack;
  return (
    <View className="absolute inset-x-0 z-10" style={{ top: useInsets().top }}>
      <View
        className="flex-row items-end px-3.5"
        style={{ height: ONBOARDING_TOP_BAR_CONTENT_HEIGHT, opacity: locked ? 0.4 : 1 }}
      >
        <BackChevron onPress={() => !locked && back()} />
        <Text variant="footnoteHigh" className="flex-1 self-center pr-9 text-center text-secondary-strongest">
          {useOnboardingTopBarTitle()}
        </Text>
      </View>
    </View>
  );
}

function DemoFlow() {
  const router = useRouter();
  // Without the parameter, the demo starts at the first step. A name that isn't in `STEPS` renders
  // nothing.
  const { step = NAMES[0] } = useLocalSearchParams<{ step?: string }>();
  const transition = useOnboardingTransitionController();
  const current = STEPS[step ?? ""];
  if (!current) return null;

  const go = (by: number) => {
    // Wraps around at both ends. The length is added because `%` keeps a minus sign in JavaScript:
    // with three steps, going back from the first gives (0 - 1 + 3) % 3 = 2, the last.
    const next = NAMES[(NAMES.indexOf(step ?? "") + by + NAMES.length) % NAMES.length];
    const kind = current.hasInput ? "input-to-input" : "non-input-to-input";
    // Has to come before the parameter changes, so that the next step already finds
    // `preservesKeyboard` when it mounts and decides about its focus.
    transition.beginTransition({
      fromScreen: step,
      toScreen: next,
      kind,
      preservesKeyboard: current.hasInput,
    });
    router.setParams({ step: next });
    // The steps are swapped by key, with no stack animation whose end could be awaited, so a timer
    // of the same 250 ms ends the transition. The footer's buttons wait for that.
    setTimeout(transition.completeTransition, ONBOARDING_STACK_ANIMATION_DURATION_MS);
  };
  return (
    <View className="flex-1 bg-beige-strong">
      <TopBar onBack={() => go(-1)} />
      <current.Step key={step} onDone={() => go(1)} />
      <PersistentFooterHost testID="demo.footer" keyboardLiftEnabled={current.hasInput ?? false} />
    </View>
  );
}

/** Steps of each kind one after another, without the flow behind them; for development. */
export const OnboardingKitDemo = () => (
  <OnboardingTransitionProvider>
    <BackNavigationProvider>
      <OnboardingTopBarTitleProvider>
        <CtaPortal.Provider>
          <DemoFlow />
        </CtaPortal.Provider>
      </OnboardingTopBarTitleProvider>
    </BackNavigationProvider>
  </OnboardingTransitionProvider>
);
