import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { playSelectionHaptic } from "#/src/design-system/haptics";
import { Input } from "#/src/design-system/input";
import { SelectionCard } from "#/src/design-system/selection-card";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { feedbackOptions } from "./feedback-options";
import { ContinueButton, StepFooter, StepIcon, StepTitle } from "./step-parts";
import { useFeedbackController } from "./use-feedback-controller";

const KEYBOARD_OFFSET = 136;

export function FeedbackScreen() {
  const { t } = useLingui();
  const ctrl = useFeedbackController();
  return (
    <View className="flex-1">
      <KeyboardAwareScrollView
        bottomOffset={KEYBOARD_OFFSET}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        className="flex-1"
        contentContainerClassName="gap-5 px-6 pt-4 pb-4"
      >
        <StepIcon name="send" />
        <StepTitle>{t`Got Feedback?`}</StepTitle>
        <View role="radiogroup" accessibilityLabel={t`Got Feedback?`} className="gap-2">
          {feedbackOptions.map(({ value, title }) => {
            const selected = value === ctrl.feedback;
            const writes = selected && value === "other";
            return (
              <SelectionCard
                key={value}
                size="compact"
                selected={selected}
                onPressStart={playSelectionHaptic}
                onSelect={() => ctrl.onSelectFeedback(value)}
                accessibilityLabel={t(title)}
                className={writes ? "flex-col items-stretch" : "min-h-16"}
              >
                <SelectionCard.Header>
                  <SelectionCard.Radio testID={`delete-account-feedback-${value}-radio`} />
                  <SelectionCard.Text>
                    <SelectionCard.Title>{t(title)}</SelectionCard.Title>
                  </SelectionCard.Text>
                </SelectionCard.Header>
                {writes ? (
                  <Input size="compact" borderTone="neutral" focusBorderTone="secondary">
                    <Input.Text
                      value={ctrl.other}
                      onChangeText={ctrl.onChangeOther}
                      onFocus={ctrl.onOtherFocus}
                      onBlur={ctrl.onOtherBlur}
                      autoFocus
                      multiline
                      numberOfLines={1}
                      className="web:field-sizing-content"
                      style={{ paddingTop: 14, paddingBottom: 14 }}
                      placeholder={t`Tell us more`}
                      accessibilityLabel={t`Got Feedback?`}
                      accessibilityHint={t`Tell us more about your feedback`}
                      testID="delete-account-feedback-other"
                    />
                  </Input>
                ) : null}
              </SelectionCard>
            );
          })}
        </View>
      </KeyboardAwareScrollView>
      <StepFooter>
        <ContinueButton
          disabled={ctrl.continueDisabled}
          onPress={ctrl.onContinue}
          testID="delete-account-feedback-continue"
        >
          {t`Continue`}
        </ContinueButton>
      </StepFooter>
    </View>
  );
}
