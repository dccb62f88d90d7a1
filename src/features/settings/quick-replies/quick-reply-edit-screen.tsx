import { Trans, useLingui } from "@lingui/react/macro";
import { Stack, useLocalSearchParams, useNavigation } from "expo-router";
import { useEffect } from "react";
import { View } from "react-native";
import { Input } from "#/src/design-system/input";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useGoBack } from "#/src/design-system/use-go-back";
import {
  QUICK_REPLY_DEFAULTS,
  type QuickReplyType,
  quickRepliesActions,
  useQuickRepliesStore,
} from "#/src/features/calls";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { MESSAGE_TITLES } from "./message-titles";

const MAX_LENGTH = 130;

const isMessageType = (type: unknown): type is QuickReplyType =>
  typeof type === "string" && Object.hasOwn(MESSAGE_TITLES, type);

/** Restores the default message when the user leaves the screen with an empty one. */
function useDefaultForBlankMessage(type: QuickReplyType): void {
  const navigation = useNavigation();
  useEffect(() => {
    const restore = () => {
      if (!useQuickRepliesStore.getState()[type].message.trim()) quickRepliesActions.resetMessage(type);
    };
    const stop = navigation.addListener("beforeRemove", restore);
    return () => {
      stop();
      // A browser's Back button removes the screen without an event.
      restore();
    };
  }, [navigation, type]);
}

export function QuickReplyEditScreen() {
  const { t } = useLingui();
  const goBack = useGoBack();
  const params = useLocalSearchParams();
  const type = isMessageType(params.type) ? params.type : "intro";
  const message = useQuickRepliesStore((replies) => replies[type].message);
  useDefaultForBlankMessage(type);

  return (
    <KeyboardAwareScrollView
      bottomOffset={48}
      keyboardShouldPersistTaps="handled"
      className="flex-1 bg-neutral-strongest"
      contentContainerClassName="gap-2 px-4 pt-2 pb-8"
    >
      <Stack.Screen options={{ title: t(MESSAGE_TITLES[type]) }} />
      <View className="min-h-11 flex-row items-center justify-between gap-3 px-4">
        <Text variant="ppmoriSubheadingHigh" maxFontSize={24} className="shrink text-neutral-stronger">
          <Trans>Your Message</Trans>
        </Text>
        {message === QUICK_REPLY_DEFAULTS[type].message ? null : (
          <Pressable
            role="button"
            accessibilityLabel={t`Reset to default`}
            accessibilityHint={t`Restores the default message`}
            testID="quick-reply-editor-reset"
            hitSlop={12}
            onPress={() => quickRepliesActions.resetMessage(type)}
            className="active:opacity-60"
          >
            <Text variant="body2High" maxFontSize={24} className="text-brand-strong">
              <Trans>Reset</Trans>
            </Text>
          </Pressable>
        )}
      </View>
      <Input radius="xl" borderTone="neutral">
        <Input.Text
          value={message}
          onChangeText={(text) => quickRepliesActions.setMessage(type, text.replace(/\n$/, ""))}
          multiline
          autoFocus
          textAlignVertical="top"
          returnKeyType="done"
          submitBehavior="blurAndSubmit"
          onSubmitEditing={goBack}
          maxLength={MAX_LENGTH}
          maxFontSizeMultiplier={16 / 9}
          placeholder={t`Enter your message`}
          accessibilityLabel={t`Your Message`}
          accessibilityHint={t`Edit the message sent during a call`}
          testID="quick-reply-editor-input"
          className="web:field-sizing-content"
          style={{ minHeight: 120, paddingTop: 16, paddingBottom: 16 }}
        />
      </Input>
      <Text
        variant="caption1Normal"
        testID="quick-reply-editor-counter"
        className="px-4 text-right text-neutral-weak"
      >{`${message.length}/${MAX_LENGTH}`}</Text>
    </KeyboardAwareScrollView>
  );
}
