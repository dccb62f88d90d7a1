/*
 * Shows the text input for the carrier's name, with a search icon before it and, once a carrier is
 * chosen, a success mark and a clear button after it. The field is controlled: text, focus state
 * and selection come from the parent, and edits go back to it through callbacks.
 */
import { useLingui } from "@lingui/react/macro";
import { useEffect, useRef } from "react";
import { type TextInput, View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Input } from "#/src/design-system/input";
import { useTheme } from "#/src/design-system/theme";
import { getViewTag, setTextInputEllipsizeMode } from "#/src/platform/native-ui";

interface CarrierSearchFieldProps {
  value: string;
  /**
   * Also serves as the field's accessibility label.
   */
  placeholder: string;
  /**
   * In the layout this is the search state and not the native focus. It lifts the field to zIndex
   * 10, adds the shadow and hides the clear button.
   */
  isFocused: boolean;
  hasSelection: boolean;
  /**
   * Called on press-in and again on focus, so one tap can call it twice; the handler has to cope
   * with that.
   */
  onFocus: () => void;
  /**
   * This, onBlur and onSubmitEditing reach the input through the spread, and so would a new prop
   * that the component doesn't name.
   */
  onChangeText: (text: string) => void;
  onBlur: () => void;
  onSubmitEditing: () => void;
  onClearSelection: () => void;
}

export function CarrierSearchField({
  value,
  placeholder,
  isFocused,
  hasSelection,
  onFocus,
  onClearSelection,
  ...on
}: CarrierSearchFieldProps) {
  const { t } = useLingui();
  // placeholderTextColor takes a colour value and not a class name, so the colour is read from the
  // theme.
  const { text } = useTheme().tokens.colors;
  const field = useRef<TextInput>(null);
  // Runs once after mounting, because the native view has no tag before that; without a tag the
  // mode is left alone.
  useEffect(() => {
    const tag = getViewTag(field);
    if (tag !== null) setTextInputEllipsizeMode(tag, "tail");
  }, []);

  return (
    <View
      testID="call-forwarding-layout-carrier-input"
      className="w-full"
      style={{ zIndex: isFocused ? 10 : 0 }}
    >
      <Input testID="call-forwarding-layout-input" className={isFocused ? "shadow-light" : "shadow-none"}>
        <MavuIcon name="search" size={20} allowFontScaling={false} className="ml-3 text-icon-neutral-weak" />
        <Input.Text
          {...on}
          ref={field}
          testID="call-forwarding-layout-carrier-text-input"
          accessibilityLabel={placeholder}
          value={value}
          textVariant="body2"
          placeholder={placeholder}
          placeholderTextColor={text.neutral.weak}
          numberOfLines={1}
          autoCorrect={false}
          spellCheck={false}
          autoComplete="off"
          textContentType="none"
          importantForAutofill="noExcludeDescendants"
          onPressIn={onFocus}
          onFocus={onFocus}
          className="px-2"
        />
        {hasSelection && !isFocused ? (
          <View className="mr-2 flex-row items-center">
            <MavuIcon name="toast-success-filled" size={20} allowFontScaling={false} />
            <IconButton
              variant="naked"
              size="sm"
              testID="call-forwarding-layout-clear-selection"
              accessibilityLabel={t`Clear selected carrier`}
              accessibilityHint={t`Clears the selected carrier`}
              onPress={onClearSelection}
            >
              <MavuIcon
                name="clear-circle"
                size={20}
                allowFontScaling={false}
                className="text-icon-neutral-weak"
              />
            </IconButton>
          </View>
        ) : null}
      </Input>
    </View>
  );
}
