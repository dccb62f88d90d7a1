import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated, { FadeInDown, FadeOutDown } from "react-native-reanimated";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useCoveredBottom } from "#/src/foundation/insets";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import type { TranscriptDetailController } from "../detail/use-transcript-detail-controller";

const MATCHES_BAR_LIFT = 8;
const SCROLL_BUTTON_LIFT = 72;
const SCROLL_BUTTON_FADE_IN_MS = 180;
const SCROLL_BUTTON_FADE_OUT_MS = 140;
const MAX_COUNT_FONT_SIZE = 24;

interface StepButtonProps {
  icon: MavuIconName;
  label: string;
  hint: string;
  disabled: boolean;
  onPress: () => void;
}

const StepButton = ({ icon, label, hint, disabled, onPress }: StepButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    accessibilityHint={hint}
    disabled={disabled}
    onPress={onPress}
    className="size-10 items-center justify-center active:opacity-60"
  >
    <MavuIcon
      name={icon}
      size={32}
      className={disabled ? "text-icon-neutral-weak" : "text-icon-brand-strong"}
    />
  </Pressable>
);

interface MatchesBarProps {
  ctrl: Pick<
    TranscriptDetailController,
    | "searchActive"
    | "searchQuery"
    | "matchesCount"
    | "currentMatchNumber"
    | "goToPreviousMatch"
    | "goToNextMatch"
  >;
}

export function MatchesBar({ ctrl }: MatchesBarProps) {
  const { t } = useLingui();
  const bottom = useCoveredBottom() + MATCHES_BAR_LIFT;
  const { currentMatchNumber, matchesCount } = ctrl;
  if (!ctrl.searchActive || !ctrl.searchQuery.trim()) return null;
  const disabled = matchesCount === 0;
  return (
    <View
      className="absolute inset-x-4 h-14 rounded-3xl bg-neutral-strongest shadow-md"
      style={{ bottom }}
      {...PRESS_KEEPS_FOCUS}
    >
      <View className="flex-1 flex-row items-center justify-between gap-2 rounded-3xl bg-transparent-fills-thick pr-4 pl-2">
        <View className="flex-row">
          <StepButton
            icon="chevron-up"
            label={t`Previous match`}
            hint={t`Moves to the previous search result.`}
            disabled={disabled}
            onPress={ctrl.goToPreviousMatch}
          />
          <StepButton
            icon="chevron-down"
            label={t`Next match`}
            hint={t`Moves to the next search result.`}
            disabled={disabled}
            onPress={ctrl.goToNextMatch}
          />
        </View>
        <Text
          accessibilityLiveRegion="polite"
          numberOfLines={1}
          maxFontSize={MAX_COUNT_FONT_SIZE}
          className="text-neutral-strongest"
        >
          {disabled ? (
            <Trans>Nothing found</Trans>
          ) : (
            <Trans>
              {currentMatchNumber} of {matchesCount} matches
            </Trans>
          )}
        </Text>
      </View>
    </View>
  );
}

interface SearchScrollToBottomButtonProps {
  visible: boolean;
  onPress: () => void;
}

export function SearchScrollToBottomButton({ visible, onPress }: SearchScrollToBottomButtonProps) {
  const { t } = useLingui();
  const bottom = useCoveredBottom() + SCROLL_BUTTON_LIFT;
  if (!visible) return null;
  return (
    <Animated.View
      entering={FadeInDown.duration(SCROLL_BUTTON_FADE_IN_MS)}
      exiting={FadeOutDown.duration(SCROLL_BUTTON_FADE_OUT_MS)}
      className="absolute right-4 rounded-full bg-neutral-strongest shadow-md"
      style={{ bottom }}
      {...PRESS_KEEPS_FOCUS}
    >
      <Pressable
        role="button"
        aria-label={t`Scroll to bottom`}
        accessibilityHint={t`Moves to the newest transcript message.`}
        onPress={onPress}
        className="size-12 items-center justify-center rounded-full bg-transparent-fills-thick active:opacity-80"
      >
        <MavuIcon name="arrow-down" size={24} className="text-icon-brand-strong" />
      </Pressable>
    </Animated.View>
  );
}
