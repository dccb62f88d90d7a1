import { useLingui } from "@lingui/react/macro";
import { type ComponentProps, useRef } from "react";
import { Pressable, type TextInput, View } from "react-native";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { Button } from "#/src/design-system/button";
import { useDeferredInputFocus } from "#/src/design-system/focus";
import { Icon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import type { ProfileChangeError } from "./errors";

const MAX_BUTTON_FONT_SIZE = 24;
const KEYBOARD_GAP = 24;

interface ProfileChangeSheetProps {
  /** Names the sheet's parts: "profile.email-change". */
  testID: string;
  title: string;
  label: string;
  /** Names the field in its test id. */
  fieldID: string;
  field: ComponentProps<typeof Input.Text>;
  error: ProfileChangeError | undefined;
  isSubmitting: boolean;
  isSubmitDisabled: boolean;
  onSubmit: () => void;
  onDismiss: () => void;
  onContactSupport: () => void;
}

const ErrorMessage = ({ message, testID }: { message: string; testID: string }) => (
  <View
    accessible
    role="alert"
    accessibilityLiveRegion="assertive"
    className="flex-row items-start gap-2 px-1"
    testID={testID}
  >
    <Icon name="error-circle" className="mt-0.5 size-4 text-danger-stronger" />
    <Text variant="footnoteHigh" className="flex-1 text-danger-stronger">
      {message}
    </Text>
  </View>
);

function SupportFooter({ onPress, testID }: { onPress: () => void; testID: string }) {
  const { t } = useLingui();
  return (
    <View className="items-center gap-1" testID={`${testID}.support-footer`}>
      <Text variant="footnoteNormal" className="text-center text-neutral-stronger">
        {t`Think this is a mistake?`}
      </Text>
      <Pressable
        role="link"
        accessibilityHint={t`Opens a new support message`}
        hitSlop={8}
        onPress={onPress}
        className="min-h-9 justify-center px-3 active:opacity-60"
        testID={`${testID}.contact-support`}
      >
        <Text variant="body2High" className="text-brand-strong">
          {t`Contact Support`}
        </Text>
      </Pressable>
    </View>
  );
}

/** One fact of the profile in a sheet of its own. */
export function ProfileChangeSheet({
  testID,
  title,
  label,
  fieldID,
  field,
  error,
  isSubmitting,
  isSubmitDisabled,
  onSubmit,
  onDismiss,
  onContactSupport,
}: ProfileChangeSheetProps) {
  const { t } = useLingui();
  const paddingBottom = useBottomSheetBottomPadding({ androidPadding: 8, defaultPadding: 32 });
  const input = useRef<TextInput>(null);
  useDeferredInputFocus(input);
  return (
    <KeyboardAwareScrollView
      bottomOffset={KEYBOARD_GAP}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      alwaysBounceVertical={false}
      style={{ flexGrow: 0 }}
    >
      <View className="gap-6 px-6 pt-8" style={{ paddingBottom }} testID={`${testID}.sheet`}>
        <Text role="heading" variant="title3High" className="text-center text-neutral-strongest">
          {title}
        </Text>
        <View className="gap-2">
          <Text variant="footnoteHigh" className="px-1 text-neutral-stronger">
            {label}
          </Text>
          <Input
            radius="2xl"
            borderTone="neutral"
            state={error && "error"}
            testID={`${testID}.${fieldID}-container`}
          >
            <Input.Text
              ref={input}
              autoCorrect={false}
              clearable
              readOnly={isSubmitting}
              returnKeyType="done"
              submitBehavior="submit"
              onSubmitEditing={isSubmitDisabled ? undefined : onSubmit}
              testID={`${testID}.${fieldID}`}
              {...field}
            />
          </Input>
          {error ? <ErrorMessage message={error.message} testID={`${testID}.error`} /> : null}
        </View>
        <View className="gap-3">
          <Button
            size="lg"
            disabled={isSubmitDisabled && !isSubmitting}
            loading={isSubmitting}
            onPress={onSubmit}
            testID={`${testID}.submit`}
          >
            <Text variant="body2High" maxFontSize={MAX_BUTTON_FONT_SIZE}>{t`Confirm`}</Text>
          </Button>
          <Button
            size="lg"
            variant="neutral"
            disabled={isSubmitting}
            accessibilityHint={t`Closes this sheet`}
            onPress={onDismiss}
            testID={`${testID}.close`}
          >
            <Text variant="body2High" maxFontSize={MAX_BUTTON_FONT_SIZE}>{t`Cancel`}</Text>
          </Button>
        </View>
        {error?.kind === "verification" ? <SupportFooter onPress={onContactSupport} testID={testID} /> : null}
      </View>
    </KeyboardAwareScrollView>
  );
}
