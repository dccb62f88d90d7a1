import { type Ref, useEffect, useImperativeHandle, useRef } from "react";
import { type TextInput, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Input } from "#/src/design-system/input";
import { isPressInDoubt, screenHasChanged } from "#/src/design-system/stray-presses";
import { Text } from "#/src/design-system/text";
import { dismissKeyboard, hasHardwareKeyboard } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";
import type { MavuRelayCallViewProps } from "../contract";
import { returnKeyProps } from "./return-key";

export interface ComposerHandle {
  focus(): void;
  isFocused(): boolean;
}

type ComposerProps = Pick<
  MavuRelayCallViewProps,
  | "callName"
  | "draft"
  | "introMessage"
  | "introPromptVisible"
  | "keepsTyping"
  | "onComposerTextChange"
  | "onSendChatMessage"
  | "onUseIntroMessage"
  | "repeatEnabled"
  | "repeatMessage"
  | "sendActionsEnabled"
  | "sendMessageOnReturn"
  | "strings"
> & { ref?: Ref<ComposerHandle>; onFocus: () => void };

interface QuickMessageProps {
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

/** A prepared text that one tap uses. A second tap right after it is ignored. */
function QuickMessage({ label, disabled, onPress }: QuickMessageProps) {
  const press = () => {
    if (isPressInDoubt()) return;
    onPress();
    screenHasChanged();
  };
  return (
    <Button
      variant="neutral"
      size="md"
      disabled={disabled}
      onPress={press}
      className="shrink-0 bg-neutral-strong px-3.5"
    >
      <Text variant="subheadingHigh" maxFontSize={18}>
        {label}
      </Text>
    </Button>
  );
}

/** The text field for messages to the other side. */
export function Composer({ ref, onFocus, strings, callName, draft: text, ...props }: ComposerProps) {
  const field = useRef<TextInput>(null);
  const isTyping = useRef(false);
  const isBlank = text.trim() === "";
  // A long message scrolls in its field, which would otherwise push the captions away.
  const { width, height } = useWindowSize();
  const maxHeight = height * 0.15;
  const offeredIntro = props.introPromptVisible ? props.introMessage : undefined;

  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    isFocused: () => field.current?.isFocused() ?? false,
  }));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another call brings another field, with the keyboard still open
  useEffect(() => {
    if (!isTyping.current) return;
    isTyping.current = props.keepsTyping;
    if (props.keepsTyping) field.current?.focus();
    else dismissKeyboard();
  }, [callName]);

  const change = (next: string) => props.onComposerTextChange({ text: next });

  const send = () => {
    if (isBlank || !props.sendActionsEnabled) return;
    props.onSendChatMessage({ text });
    change("");
    // A quick message appears in the button's place: a second press must not send it.
    screenHasChanged();
    // The button disappears with the text. Users of a real keyboard go on typing in the field.
    if (hasHardwareKeyboard()) field.current?.focus();
  };

  const applyIntro = (intro: string) => {
    props.onUseIntroMessage();
    change(intro);
    field.current?.focus();
  };

  return (
    // A new field for each call: a letter typed during a swap must not bring the other call's text along.
    <Input key={callName} size="compact" className="items-end rounded-3xl bg-neutral-weak">
      <Input.Text
        ref={field}
        value={text}
        onChangeText={change}
        onFocus={() => {
          isTyping.current = true;
          onFocus();
        }}
        onBlur={() => {
          isTyping.current = false;
        }}
        multiline
        // A placeholder is small enough for one line, to leave room for the captions.
        maxFontSize={text ? 24 : width / 20}
        clearable
        clearAccessibilityLabel={strings.clearMessage}
        placeholder={offeredIntro ? strings.composerIntroPlaceholder : strings.composerPlaceholder}
        accessibilityLabel={strings.messageInputLabel}
        accessibilityHint={strings.messageInputHint}
        className="web:field-sizing-content py-3"
        // Only a message scrolls: a placeholder is always completely visible.
        style={{ paddingTop: 12, paddingBottom: 12, maxHeight: text ? maxHeight : undefined }}
        {...returnKeyProps(props.sendMessageOnReturn, send)}
      />
      <View className="h-13 flex-row items-center pr-1">
        {text === "" && offeredIntro ? (
          <QuickMessage label={strings.useIntro} onPress={() => applyIntro(offeredIntro)} />
        ) : null}
        {text === "" && !offeredIntro && props.repeatEnabled ? (
          <QuickMessage
            label={strings.askToRepeat}
            disabled={!props.sendActionsEnabled}
            onPress={() => props.onSendChatMessage({ text: props.repeatMessage })}
          />
        ) : null}
        {text === "" ? null : (
          <IconButton
            disabled={isBlank || !props.sendActionsEnabled}
            accessibilityLabel={strings.sendMessageLabel}
            accessibilityHint={strings.sendMessageHint}
            onPress={send}
          >
            <Icon name="send" />
          </IconButton>
        )}
      </View>
    </Input>
  );
}
