import { useLingui } from "@lingui/react/macro";
import { Pressable, View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { cardStyles } from "#/src/design-system/selection-card";
import { Text } from "#/src/design-system/text";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import {
  getOnboardingKeyboardDockOffset,
  ONBOARDING_FONT_CAPS,
  ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP,
  OnboardingInput,
} from "../../kit";
import { SELECTED_RING } from "./option-grid";

const GAP_ABOVE_BUTTON = 12;

interface AttributionOtherCardProps {
  value: string;
  onChangeText: (text: string) => void;
  onSubmit: () => void;
}

function AttributionOtherCard({ value, onChangeText, onSubmit }: AttributionOtherCardProps) {
  const { t } = useLingui();
  return (
    <View
      className={cn(cardStyles({ selected: true, size: "compact" }), "flex-col items-stretch")}
      style={SELECTED_RING}
      testID="onboarding.attribution.option.other.expanded"
    >
      <View
        accessible
        role="radio"
        aria-checked
        accessibilityLabel={t`Other`}
        accessibilityHint={t`Selected answer`}
      >
        <Text
          variant="ppmoriBody1Normal"
          maxFontSize={ONBOARDING_FONT_CAPS.attributionCardLabel}
          className="text-neutral-strongest"
        >
          {t`Other`}
        </Text>
      </View>
      <OnboardingInput size="compact" borderTone="neutral" testID="onboarding.attribution.other.field">
        <OnboardingInput.Text
          value={value}
          onChangeText={onChangeText}
          onSubmitEditing={onSubmit}
          placeholder={t`Tell us more`}
          accessibilityLabel={t`Tell us more`}
          accessibilityHint={t`Enter where you learned about Mavu`}
          autoCapitalize="sentences"
          returnKeyType="done"
          testID="onboarding.attribution.other.input"
        />
      </OnboardingInput>
    </View>
  );
}

/** The field for an answer in the user's own words, above the keyboard. A tap outside leads back to the list. */
export function AttributionOtherEntry({
  onDismiss,
  ...card
}: AttributionOtherCardProps & { onDismiss: () => void }) {
  const { height, progress } = useKeyboardAnimation();
  const dockOffset = getOnboardingKeyboardDockOffset(useInsets().bottom);
  const rise = useAnimatedStyle(() => ({
    transform: [{ translateY: -Math.max(0, height.get() - dockOffset * progress.get()) }],
  }));
  return (
    <>
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={onDismiss}
        className="absolute -inset-x-6 inset-y-0"
        testID="onboarding.attribution.other.dismiss"
      />
      <Animated.View
        className="absolute inset-x-0"
        style={[{ bottom: GAP_ABOVE_BUTTON - ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP }, rise]}
        testID="onboarding.attribution.other.dock"
      >
        <AttributionOtherCard {...card} />
      </Animated.View>
    </>
  );
}
