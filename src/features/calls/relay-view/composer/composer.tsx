import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import { type TextInput, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { hasHardwareKeyboard } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";
import type { MavuRelayCallViewProps } from "../contract";
import { returnKeyProps } from "./return-key";

export interface ComposerHandle {
  focus(): void;
  isFocused(): boolean;
}

type ComposerProps = Pick<
  MavuRelayCallViewProps,
  | "introMessage"
  | "introPromptVisible"
  | "onComposerTextChange"
  | "onSendChatMessage"
  | "onUseIntroMessage"
  | "repeatEnabled"
  | "repeatMessage"
  | "sendActionsEnabled"
  | "sendMessageOnReturn"
  | "strings"
  | "unsentMessage"
> & { ref?: Ref<ComposerHandle>; onFocus: () => void };

/** One tap says what would take long to type. */
const QuickMessage = ({
  label,
  disabled,
  onPress,
}: {
  label: string;
  disabled?: boolean;
  onPress: () => void;
}) => (
  <Button
    variant="neutral"
    size="md"
    disabled={disabled}
    onPress={onPress}
    className="shrink-0 bg-neutral-strong px-3.5"
  >
    <Text variant="subheadingHigh" maxFontSize={18}>
      {label}
    </Text>
  </Button>
);

/** Holds what is being typed by itself, so that nothing which happens in the call can touch it. */
export function Composer({ ref, onFocus, strings, ...props }: ComposerProps) {
  const field = useRef<TextInput>(null);
  const [text, setText] = useState("");
  const isBlank = text.trim() === "";
  // A long message scrolls in its field, or no caption would be left to see.
  const maxHeight = useWindowSize().height * 0.15;
  const offeredIntro = props.introPromptVisible ? props.introMessage : undefined;

  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    isFocused: () => field.current?.isFocused() ?? false,
  }));

  const change = (next: string) => {
    setText(next);
    props.onComposerTextChange({ text: next });
  };

  const takeBack = useEffectEvent((unsent: string) => change(isBlank ? unsent : `${unsent} ${text}`));
  const { unsentMessage } = props;
  useEffect(() => {
    if (unsentMessage) takeBack(unsentMessage.text);
  }, [unsentMessage]);

  const send = () => {
    if (isBlank || !props.sendActionsEnabled) return;
    props.onSendChatMessage({ text });
    change("");
    // The button goes with the text; whoever pressed it by a key types on.
    if (hasHardwareKeyboard()) field.current?.focus();
  };

  const applyIntro = (intro: string) => {
    props.onUseIntroMessage();
    change(intro);
    field.current?.focus();
  };

  return (
    <Input size="compact" className="items-end rounded-3xl bg-neutral-weak">
      <Input.Text
        ref={field}
        value={text}
        onChangeText={change}
        onFocus={onFocus}
        multiline
        maxFontSize={24}
        clearable
        clearAccessibilityLabel={strings.clearMessage}
        placeholder={offeredIntro ? strings.composerIntroPlaceholder : strings.composerPlaceholder}
        accessibilityLabel={strings.messageInputLabel}
        accessibilityHint={strings.messageInputHint}
        className="web:field-sizing-content py-3"
        // Only a message is scrolled: what stands in an empty field is to be read at once.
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
