import type { Ref } from "react";
import { TextInput, View } from "react-native";
import Animated, { Easing, Keyframe, LinearTransition } from "react-native-reanimated";
import { GlassCapsuleBackground } from "#/src/platform/native-ui";
import { useFontScale } from "#/src/platform/window";
import { assignRef } from "./assign-ref";
import { cn } from "./cn";
import { MavuIcon } from "./icon";
import { Pressable } from "./pressable";
import { Text, useTextRemountKey } from "./text";
import { useTheme } from "./theme";
import { useBackEnds } from "./use-back-ends";
import { useSearchField } from "./use-search-field";

const TRANSITION_DURATION_MS = 220;
const TRANSITION_EXIT_DURATION_MS = 180;
const CANCEL_SLIDE_DISTANCE = 160;
const TRANSITION_EASING = Easing.out(Easing.cubic);
const FIELD_HEIGHT = 44;
const MAX_FONT_SIZE = 28;

/** The field makes room for it. */
export const SEARCH_FIELD_LAYOUT =
  LinearTransition.duration(TRANSITION_DURATION_MS).easing(TRANSITION_EASING);
const away = { opacity: 0, transform: [{ translateX: CANCEL_SLIDE_DISTANCE }] };
const inPlace = { opacity: 1, transform: [{ translateX: 0 }] };
/** The cancel button slides in beside the field, and out again. A browser would take an `entering` one out of the row. */
export const CANCEL_ENTERING = {
  animationName: { from: away, to: inPlace },
  animationDuration: TRANSITION_DURATION_MS,
  animationTimingFunction: "ease-out",
} as const;
export const CANCEL_EXITING = new Keyframe({
  from: inPlace,
  to: { ...away, easing: TRANSITION_EASING },
}).duration(TRANSITION_EXIT_DURATION_MS);

interface SearchBarProps {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  clearAccessibilityLabel?: string;
  clearAccessibilityHint?: string;
  /** Without it nothing cancels the search: neither a button nor the phone's back key. */
  cancelLabel?: string;
  cancelAccessibilityHint?: string;
  autoFocus?: boolean;
  onFocusChange?: (focused: boolean) => void;
  testID?: string;
  className?: string;
  ref?: Ref<TextInput>;
}

function useFieldTextStyle() {
  const { colors, typography } = useTheme().tokens;
  const { fontFamily, fontSize, lineHeight, weight, letterSpacing } = typography.body2Normal;
  const scale = Math.min(useFontScale(), MAX_FONT_SIZE / fontSize);
  return {
    fontFamily,
    fontWeight: weight,
    letterSpacing,
    fontSize: fontSize * scale,
    lineHeight: lineHeight * scale,
    height: FIELD_HEIGHT,
    includeFontPadding: false,
    textAlignVertical: "center",
    paddingTop: 0,
    paddingBottom: 0,
    color: colors.text.neutral.strongest,
  } as const;
}

export function SearchBar({
  value,
  onChangeText,
  placeholder,
  accessibilityLabel,
  accessibilityHint,
  clearAccessibilityLabel,
  clearAccessibilityHint,
  cancelLabel,
  cancelAccessibilityHint,
  autoFocus,
  onFocusChange,
  testID,
  className,
  ref,
}: SearchBarProps) {
  const { field, focused, fieldEvents, cancelEvents } = useSearchField({ onChangeText, onFocusChange });
  const { text } = useTheme().tokens.colors;
  const textStyle = useFieldTextStyle();
  const canCancel = Boolean(cancelLabel) && (focused || value !== "");
  useBackEnds(canCancel, cancelEvents.onPress);

  return (
    <View className="flex-row items-center gap-2">
      <Animated.View
        layout={SEARCH_FIELD_LAYOUT}
        className={cn(
          "h-11 min-w-0 flex-1 flex-row items-center gap-2 overflow-hidden rounded-full bg-transparent-fills-thick px-3",
          className,
        )}
      >
        <GlassCapsuleBackground />
        <MavuIcon name="search" size={20} className="text-icon-neutral-weak" />
        <TextInput
          key={useTextRemountKey()}
          ref={(input) => {
            field.current = input;
            assignRef(ref, input);
          }}
          value={value}
          {...fieldEvents}
          placeholder={placeholder}
          placeholderTextColor={text.neutral.weak}
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          testID={testID}
          autoFocus={autoFocus}
          autoCorrect={false}
          autoCapitalize="none"
          returnKeyType="search"
          allowFontScaling={false}
          className="min-w-0 flex-1 web:outline-none"
          style={textStyle}
        />
        {value ? (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={clearAccessibilityLabel}
            accessibilityHint={clearAccessibilityHint}
            hitSlop={8}
            // A press in the page would take the focus, and with it the keyboard, from the field.
            onPointerDown={(event) => event.preventDefault()}
            onPress={() => onChangeText("")}
            className="size-5 items-center justify-center rounded-full bg-neutral-weaker active:opacity-60"
          >
            <MavuIcon name="x" size={12} className="text-icon-neutral-strong" />
          </Pressable>
        ) : null}
      </Animated.View>
      {canCancel ? (
        <Animated.View style={CANCEL_ENTERING} exiting={CANCEL_EXITING} layout={SEARCH_FIELD_LAYOUT}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={cancelLabel}
            accessibilityHint={cancelAccessibilityHint}
            hitSlop={4}
            {...cancelEvents}
            className="h-11 items-center justify-center overflow-hidden rounded-full bg-transparent-fills-thick px-4 active:opacity-60"
          >
            <GlassCapsuleBackground />
            <Text variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-neutral-strongest">
              {cancelLabel}
            </Text>
          </Pressable>
        </Animated.View>
      ) : null}
    </View>
  );
}
