import { useLingui } from "@lingui/react/macro";
import type { RefObject } from "react";
import { TextInput, View } from "react-native";
import Animated from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { useFontScale } from "#/src/platform/window";
import type { TranscriptDetailController } from "../detail/use-transcript-detail-controller";
import {
  getHeaderTransitionStyle,
  HEADER_GRADIENT_BOTTOM_PADDING,
  HeaderGradientBackground,
  SEARCH_HEADER_HEIGHT,
} from "./header-layers";

const MAX_SEARCH_FONT_SIZE = 24;
const MAX_CANCEL_FONT_SIZE = 20;

function useSearchTextStyle() {
  const { colors, typography } = useTheme().tokens;
  const { fontFamily, fontSize, lineHeight, weight } = typography.body2Normal;
  const scale = Math.min(useFontScale(), MAX_SEARCH_FONT_SIZE / fontSize);
  return {
    color: colors.text.neutral.strongest,
    fontFamily,
    fontWeight: weight,
    fontSize: fontSize * scale,
    lineHeight: lineHeight * scale,
    height: SEARCH_HEADER_HEIGHT,
    paddingVertical: 0,
    includeFontPadding: false,
    textAlignVertical: "center",
  } as const;
}

interface SearchHeaderProps {
  ctrl: Pick<TranscriptDetailController, "searchQuery" | "handleSearchChange" | "clearSearch" | "exitSearch">;
  top: number;
  inputRef: RefObject<TextInput | null>;
  visible: boolean;
}

/** Takes the place of the screen's header while its transcript is searched. */
export function SearchHeader({ ctrl, top, inputRef, visible }: SearchHeaderProps) {
  const { t } = useLingui();
  const { text } = useTheme().tokens.colors;
  const textStyle = useSearchTextStyle();
  const height = top + SEARCH_HEADER_HEIGHT + HEADER_GRADIENT_BOTTOM_PADDING;
  const leave = () => {
    inputRef.current?.blur();
    ctrl.exitSearch();
  };
  useBackEnds(visible, leave);

  return (
    <Animated.View
      aria-hidden={!visible}
      importantForAccessibility={visible ? "auto" : "no-hide-descendants"}
      pointerEvents={visible ? "box-none" : "none"}
      className="absolute inset-x-0 top-0 z-20"
      style={[{ height }, getHeaderTransitionStyle(visible)]}
    >
      <HeaderGradientBackground height={height} />
      <View className="absolute inset-x-4 flex-row gap-2" style={{ top }}>
        <View className="h-11 min-w-0 flex-1 flex-row items-center gap-2 rounded-full bg-transparent-fills-thick px-3">
          <MavuIcon name="search" size={24} className="text-icon-neutral-weak" />
          <TextInput
            ref={inputRef}
            value={ctrl.searchQuery}
            onChangeText={ctrl.handleSearchChange}
            onSubmitEditing={leave}
            editable={visible}
            placeholder={t`Search`}
            placeholderTextColor={text.neutral.weak}
            accessibilityLabel={t`Search transcript`}
            accessibilityHint={t`Searches messages in this transcript.`}
            showSoftInputOnFocus
            autoCorrect={false}
            autoCapitalize="none"
            returnKeyType="search"
            clearButtonMode="never"
            underlineColorAndroid="transparent"
            allowFontScaling={false}
            className="min-w-0 flex-1 web:outline-none"
            style={textStyle}
          />
          {ctrl.searchQuery ? (
            <Pressable
              role="button"
              aria-label={t`Clear search`}
              accessibilityHint={t`Clears the transcript search text.`}
              hitSlop={8}
              onPress={ctrl.clearSearch}
              {...PRESS_KEEPS_FOCUS}
              className="size-5 active:opacity-60"
            >
              <MavuIcon name="clear-circle" size={20} className="text-icon-neutral-weaker" />
            </Pressable>
          ) : null}
        </View>
        <Pressable
          role="button"
          aria-label={t`Cancel search`}
          accessibilityHint={t`Closes transcript search.`}
          onPress={leave}
          className="h-11 justify-center rounded-full bg-transparent-fills-thick px-4 active:opacity-60"
        >
          <Text variant="body2High" maxFontSize={MAX_CANCEL_FONT_SIZE} className="text-neutral-strongest">
            {t`Cancel`}
          </Text>
        </Pressable>
      </View>
    </Animated.View>
  );
}
