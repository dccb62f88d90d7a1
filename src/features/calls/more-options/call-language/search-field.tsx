import { Trans, useLingui } from "@lingui/react/macro";
import { useRef, useState } from "react";
import { type TextInput, View } from "react-native";
import Animated from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { holdEvents } from "#/src/design-system/keypad/hold-events";
import { Pressable } from "#/src/design-system/pressable";
import { CANCEL_ENTERING, CANCEL_EXITING, SEARCH_FIELD_LAYOUT } from "#/src/design-system/search-bar";
import { Text } from "#/src/design-system/text";

const MAX_FONT_SIZE = 24;
const FIELD_HEIGHT = 44;
/** The whole box takes the touch. */
const FIELD_HIT_SLOP = { top: 12, bottom: 12, left: 40, right: 14 };

interface CallLanguageSearchFieldProps {
  value: string;
  onChangeText: (text: string) => void;
  onFocusChange?: (focused: boolean) => void;
}

export function CallLanguageSearchField({
  value,
  onChangeText,
  onFocusChange,
}: CallLanguageSearchFieldProps) {
  const { t } = useLingui();
  const field = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  // The keyboard may hand in its last word while it closes, after the text was cleared.
  const ignoresChanges = useRef(false);

  const changeFocus = (next: boolean) => {
    setFocused(next);
    onFocusChange?.(next);
  };
  const cancel = () => {
    if (field.current?.isFocused()) {
      ignoresChanges.current = true;
      field.current.blur();
    }
    onChangeText("");
  };

  return (
    <View className="flex-row items-center gap-3">
      <Animated.View layout={SEARCH_FIELD_LAYOUT} className="min-w-0 flex-1">
        <Input
          state="default"
          className="rounded-full bg-neutral-weak pl-3.5"
          style={{ minHeight: FIELD_HEIGHT }}
        >
          <MavuIcon name="search" size={20} className="text-icon-neutral-weak" />
          <Input.Text
            ref={field}
            value={value}
            onChangeText={(text) => {
              if (!ignoresChanges.current) onChangeText(text);
            }}
            onFocus={() => changeFocus(true)}
            onBlur={() => {
              ignoresChanges.current = false;
              changeFocus(false);
            }}
            maxFontSize={MAX_FONT_SIZE}
            placeholder={t`Search`}
            accessibilityLabel={t`Search languages`}
            accessibilityHint={t`Type to filter the language list`}
            autoCorrect={false}
            autoCapitalize="none"
            returnKeyType="search"
            hitSlop={FIELD_HIT_SLOP}
            className="px-2"
            style={{ height: FIELD_HEIGHT, minHeight: FIELD_HEIGHT }}
          />
        </Input>
      </Animated.View>
      {focused || value ? (
        <Animated.View style={CANCEL_ENTERING} exiting={CANCEL_EXITING}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t`Cancel`}
            accessibilityHint={t`Dismisses the keyboard and clears the search`}
            hitSlop={8}
            // At the first touch: by its end the field has lost the focus, and the button may be gone.
            {...holdEvents(cancel, () => {})}
            // A screen reader presses without touching.
            onPress={cancel}
            className="min-h-11 justify-center active:opacity-60"
          >
            <Text variant="body1Normal" maxFontSize={MAX_FONT_SIZE} className="text-brand-strong">
              <Trans>Cancel</Trans>
            </Text>
          </Pressable>
        </Animated.View>
      ) : null}
    </View>
  );
}
