import { useLingui } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { useAnalytics } from "#/src/analytics/provider";
import { useOnboardingAttributionStore } from "#/src/analytics/registration";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { OnboardingScreen, playOnboardingSelection } from "../../kit";
import { useSend } from "../../machine/flow";
import { useHasRoomForTitle } from "../room-for-title";
import { AttributionOptionGrid } from "./option-grid";
import {
  type AttributionOptionId,
  getStoredAttributionOption,
  recordOnboardingAttributionSurveySelection,
} from "./options";
import { AttributionOtherEntry } from "./other-entry";

const FADE_MS = 140;

/** `progress` goes from 0, the list of answers, to 1, the user's own text; `isShown` stays true until that is gone. */
function useOtherTransition(isOther: boolean): { progress: SharedValue<number>; isShown: boolean } {
  const progress = useSharedValue(isOther ? 1 : 0);
  const [isShown, setShown] = useState(isOther);
  if (isOther && !isShown) setShown(true);
  useEffect(() => {
    progress.set(withTiming(isOther ? 1 : 0, { duration: FADE_MS, easing: Easing.out(Easing.cubic) }));
    if (isOther) return;
    const timer = setTimeout(() => setShown(false), FADE_MS);
    return () => clearTimeout(timer);
  }, [isOther, progress]);
  return { progress, isShown };
}

export function AttributionScreen() {
  const { t } = useLingui();
  const [stored] = useState(useOnboardingAttributionStore.getState);
  const [selected, setSelected] = useState(() => getStoredAttributionOption(stored));
  const [otherText, setOtherText] = useState(stored.userReportedMedium);
  const submit = useSend("SUBMIT.attribution");
  const { track } = useAnalytics();

  const isOther = selected === "other";
  const hasRoomForTitle = useHasRoomForTitle();
  const canGoOn = selected !== null && (!isOther || otherText.trim() !== "");
  const { progress, isShown } = useOtherTransition(isOther);
  const gridFade = useAnimatedStyle(() => ({ opacity: 1 - progress.get() }));
  const otherFade = useAnimatedStyle(() => ({ opacity: progress.get() }));

  const select = (optionId: AttributionOptionId) => {
    playOnboardingSelection();
    setSelected(optionId);
  };
  const leaveOther = () => {
    dismissKeyboard();
    setSelected(null);
  };
  const goOn = () => {
    if (selected === null) return;
    recordOnboardingAttributionSurveySelection({
      optionId: selected,
      userReportedMedium: isOther ? otherText : undefined,
      track,
    });
    submit();
  };

  return (
    <OnboardingScreen
      title={t`How did you learn\nabout Mavu?`}
      titleVariant={hasRoomForTitle ? "default" : "compact"}
      bodyOffset="attributionGrid"
      fillBody
      onBack={isOther ? leaveOther : undefined}
      testID="onboarding.attribution"
    >
      <Animated.View
        pointerEvents={isOther ? "none" : "auto"}
        aria-hidden={isOther}
        importantForAccessibility={isOther ? "no-hide-descendants" : "auto"}
        className="flex-1"
        style={gridFade}
        testID="onboarding.attribution.options.layer"
      >
        <ScrollView
          showsVerticalScrollIndicator={false}
          contentContainerClassName="pb-3"
          testID="onboarding.attribution.options.scroll"
        >
          <AttributionOptionGrid
            selected={isOther ? null : selected}
            disabled={isOther}
            onPressStart={select}
          />
        </ScrollView>
      </Animated.View>
      {isShown ? (
        <Animated.View
          pointerEvents={isOther ? "auto" : "none"}
          aria-hidden={!isOther}
          importantForAccessibility={isOther ? "auto" : "no-hide-descendants"}
          style={[StyleSheet.absoluteFill, otherFade]}
          testID="onboarding.attribution.other.layer"
        >
          <AttributionOtherEntry
            value={otherText}
            onChangeText={setOtherText}
            onSubmit={canGoOn ? goOn : dismissKeyboard}
            onDismiss={leaveOther}
          />
        </Animated.View>
      ) : null}
      <OnboardingScreen.PrimaryCta
        disabled={!canGoOn}
        accessibilityHint={t`Continues to permissions`}
        onPress={goOn}
        testID="onboarding.attribution.continue"
      >
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen>
  );
}
