/*
 * Draws the four steps of the feedback sheet: stars, reasons, the user's own words and the thanks.
 * The steps keep no state of their own; they read the provider's context and call its actions, and
 * the provider decides which step comes next. The reasons and the free text write to the same
 * feedback value, where the empty text stands for "Other" with nothing typed yet. Font sizes are
 * capped throughout, so that large system fonts don't break the layout.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { Pressable, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Chip } from "#/src/design-system/chip";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { toggled } from "#/src/design-system/toggled";
import { POST_CALL_FEEDBACK_FONT_CAPS, STARS } from "./constants";
import { usePostCallFeedback } from "./post-call-feedback-provider";
import { getPostCallFeedbackOptions, OTHER_FEEDBACK, POST_CALL_FEEDBACK_REASONS } from "./reasons";

const StepTitle = ({ className, children }: { className?: string; children: string }) => (
  <Text
    role="heading"
    variant="ppmoriHeading2Normal"
    maxFontSize={POST_CALL_FEEDBACK_FONT_CAPS.title}
    className={cn("text-center text-neutral-strongest", className)}
  >
    {children}
  </Text>
);

function Star({ star }: { star: number }) {
  const { t } = useLingui();
  const { state, meta, actions } = usePostCallFeedback();
  // Lights every star up to the vote: a vote of 3 lights 1, 2 and 3 but not 4 and 5. Before the
  // first vote none is lit.
  const checked = state.vote !== null && star <= state.vote;
  return (
    <Pressable
      role="radio"
      aria-checked={checked}
      accessibilityLabel={t`Rate ${star} of 5`}
      accessibilityHint={t`Sets the call quality rating`}
      testID={`call-ended-accessory::post-call-feedback-rate-${star}`}
      hitSlop={8}
      onPress={() => actions.selectVote(star)}
      className="size-10 items-center justify-center rounded-full active:bg-neutral-weaker"
    >
      <MavuIcon
        name="star-filled"
        size={40}
        allowFontScaling={false}
        color={checked ? meta.selectedStarColor : undefined}
        className="text-icon-neutral-weakest"
      />
    </Pressable>
  );
}

/**
 * Has no submit button, since a tap on a star moves on by itself after a short delay.
 */
export function VoteStep() {
  const { t } = useLingui();
  return (
    <View className="items-center gap-6 px-6">
      <StepTitle className="max-w-[300px]">{t`How was the quality of your call?`}</StepTitle>
      <View role="radiogroup" className="flex-row gap-4">
        {STARS.map((star) => (
          <Star key={star} star={star} />
        ))}
      </View>
    </View>
  );
}

interface FeedbackSubmitButtonProps {
  /**
   * Left out by the free-text step, whose button can be pressed even with an empty field.
   */
  disabled?: boolean;
  isSubmitting: boolean;
  onPress: () => void;
}

/**
 * Shared by the two steps that submit. The disabled look is set by hand: its own background at
 * full opacity, with a weaker text colour.
 */
const FeedbackSubmitButton = ({ disabled = false, isSubmitting, onPress }: FeedbackSubmitButtonProps) => (
  <Button
    testID="call-ended-accessory::post-call-feedback-submit"
    disabled={disabled}
    loading={isSubmitting}
    onPress={onPress}
    className={cn(
      "h-12 w-full max-w-[256px] self-center",
      disabled && "bg-brand-stronger-disabled opacity-100",
    )}
  >
    <Text
      variant="body2High"
      maxFontSize={POST_CALL_FEEDBACK_FONT_CAPS.submit}
      className={cn("leading-6", disabled && "text-neutral-weak")}
    >
      <Trans>Submit</Trans>
    </Text>
  </Button>
);

function FeedbackOption({ value, label }: { value: string; label: string }) {
  const { t } = useLingui();
  const { state, actions } = usePostCallFeedback();
  // "Other" is stored as the empty text instead of its id. That makes submitting open the text
  // field, and the field then starts out empty.
  const ownFeedback = value === OTHER_FEEDBACK ? "" : value;
  // Compares with the stored form, so "Other" is selected while the feedback is the empty text.
  // Typed words would match no option, which is why going back from the text field resets them to
  // the empty text.
  const selected = state.feedback === ownFeedback;
  return (
    <Chip
      asChild
      size="lg"
      variant="neutral"
      state={selected ? "selected" : "default"}
      testID="call-ended-accessory::post-call-feedback-option"
      className={cn(
        "h-auto min-h-11 max-w-full",
        value === POST_CALL_FEEDBACK_REASONS.CallDisconnected && "min-w-[184px]",
      )}
    >
      <Pressable
        role="button"
        {...toggled(selected)}
        accessibilityLabel={label}
        accessibilityHint={t`Selects this call feedback reason`}
        onPress={() => actions.selectFeedback(ownFeedback)}
      >
        <Chip.Label
          numberOfLines={2}
          maxFontSize={POST_CALL_FEEDBACK_FONT_CAPS.option}
          className="text-center"
        >
          {label}
        </Chip.Label>
      </Pressable>
    </Chip>
  );
}

/**
 * The options are built during render, so their labels are in the current language. Submit stays
 * disabled until something is chosen; with "Other" chosen it leads to the text field, and with any
 * other reason it sends the answer.
 */
export function SuggestedFeedbackStep() {
  const { t } = useLingui();
  const { state, meta, actions } = usePostCallFeedback();
  return (
    <View className="gap-6 px-6 pb-6">
      <StepTitle>{t`What went wrong?`}</StepTitle>
      <View className="flex-row flex-wrap justify-center gap-2">
        {getPostCallFeedbackOptions().map((option) => (
          <FeedbackOption key={option.value} {...option} />
        ))}
      </View>
      <FeedbackSubmitButton
        disabled={!meta.canSubmitSuggestedFeedback}
        isSubmitting={state.isSubmitting}
        onPress={actions.submitSuggestedFeedback}
      />
    </View>
  );
}

/**
 * Each keystroke goes straight into the provider's feedback, so closing the sheet midway reports
 * the words typed so far. The field takes the focus on mount and brings up the keyboard, which is
 * one reason why this step scrolls. The fallback to the empty text keeps the input controlled when
 * the feedback is null.
 */
export function UserFeedbackStep() {
  const { t } = useLingui();
  const { state, meta, actions } = usePostCallFeedback();
  return (
    <View className="gap-6 px-6 pb-6">
      <StepTitle>{t`What went wrong?`}</StepTitle>
      <Input borderTone="neutral" className="h-[148px] items-stretch">
        <Input.Text
          autoFocus
          multiline
          textVariant="body2"
          textAlignVertical="top"
          maxFontSize={POST_CALL_FEEDBACK_FONT_CAPS.textInput}
          accessibilityLabel={t`Call feedback`}
          accessibilityHint={t`Share what went wrong with your call`}
          placeholder={t`Please share your feedback with us`}
          placeholderTextColor={meta.feedbackPlaceholderColor}
          testID="call-ended-accessory::post-call-feedback-user-feedback"
          value={state.feedback ?? ""}
          onChangeText={actions.selectFeedback}
          style={{ paddingTop: 12, paddingBottom: 12 }}
        />
      </Input>
      <FeedbackSubmitButton isSubmitting={state.isSubmitting} onPress={actions.submitUserFeedback} />
    </View>
  );
}

/**
 * The polite live region has a screen reader announce the thanks without cutting off current
 * speech. There is nothing to press here: the provider closes the sheet after a delay, or the user
 * does so from the header.
 */
export function ThankYouStep() {
  const { t } = useLingui();
  return (
    <View accessibilityLiveRegion="polite" className="items-center gap-6 px-6">
      <StepTitle className="max-w-[300px]">{t`Thank you for your feedback.`}</StepTitle>
      <View className="size-16 items-center justify-center rounded-full bg-success-strong-enabled">
        <MavuIcon name="check" size={40} allowFontScaling={false} className="text-white" />
      </View>
    </View>
  );
}
