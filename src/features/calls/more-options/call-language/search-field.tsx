import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Pressable } from "#/src/design-system/pressable";
import { CANCEL_ENTERING, CANCEL_EXITING, SEARCH_FIELD_LAYOUT } from "#/src/design-system/search-bar";
import { Text } from "#/src/design-system/text";
import { useSearchField } from "#/src/design-system/use-search-field";

const MAX_FONT_SIZE = 24;
const FIELD_HEIGHT = 44;
/** Lets the whole box react to a touch, also beside the text. */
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
  const { field, focused, fieldEvents, cancelEvents } = useSearchField({ onChangeText, onFocusChange });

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
            {...fieldEvents}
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
            {...cancelEvents}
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
