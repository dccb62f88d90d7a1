import { useLingui } from "@lingui/react/macro";
import { useHeaderHeight } from "expo-router/react-navigation";
import type { ReactNode } from "react";
import { ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { SkeletonRow } from "#/src/design-system/skeleton-row";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const VOICEMAIL_SKELETON_WIDTHS = [184, 148, 202, 176, 228, 228, 174, 228, 228, 168, 184];
const SKELETONS = VOICEMAIL_SKELETON_WIDTHS.map((width, index) => ({
  key: `voicemail-skeleton-${index}`,
  width,
}));

/** Lets the placeholders go out before the text below them. */
function VoicemailEmptyFade() {
  const { weakest } = useTheme().tokens.colors.background.beige;
  return (
    <LinearGradient
      colors={[`${weakest}00`, `${weakest}CC`, weakest, weakest]}
      locations={[0, 0.8, 0.9, 1]}
      style={{ position: "absolute", left: 0, right: 0, bottom: 0, height: "28%", pointerEvents: "none" }}
    />
  );
}

interface VoicemailStateProps {
  title: string;
  text: string;
  bottomContentInset?: number;
  /** A button. */
  children: ReactNode;
}

/** In place of a list without rows: what there would be, and why there is nothing. */
function VoicemailState({ title, text, bottomContentInset = 0, children }: VoicemailStateProps) {
  const headerHeight = useHeaderHeight();
  const { bottom: liveBottomInset } = useInsets();
  const bottomInset = getNativeTabsBottomInset({
    liveBottomInset,
    fallbackBottomInset: getInitialInsets()?.bottom,
  });
  return (
    <ScrollView className="flex-1 bg-beige-weakest" contentContainerClassName="grow">
      <View
        testID="voicemail-empty-state.skeleton-list"
        className="shrink grow basis-0 gap-4 overflow-hidden"
        style={{ paddingTop: headerHeight + 16 }}
      >
        {SKELETONS.map(({ key, width }) => (
          <SkeletonRow key={key} nameWidth={width} />
        ))}
        <VoicemailEmptyFade />
      </View>
      <View
        testID="voicemail-empty-state.footer"
        className="items-center gap-8 px-10"
        style={{ paddingBottom: bottomInset + bottomContentInset + 24 }}
      >
        <View className="max-w-[322px] gap-2">
          <Text
            variant="ppmoriTitle1High"
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
          >
            {title}
          </Text>
          <Text variant="ppmoriBody2Normal" className="text-center text-neutral-strong">
            {text}
          </Text>
        </View>
        <View className="w-full max-w-[322px]">{children}</View>
      </View>
    </ScrollView>
  );
}

const buttonText = "text-center text-onsecondary-strongest";

interface VoicemailEmptyStateProps {
  bottomContentInset?: number;
  onCustomizeGreeting: () => void;
}

export function VoicemailEmptyState({ bottomContentInset, onCustomizeGreeting }: VoicemailEmptyStateProps) {
  const { t } = useLingui();
  return (
    <VoicemailState
      title={t`No Voicemails Yet`}
      text={t`Here you'll see all your voicemail messages.`}
      bottomContentInset={bottomContentInset}
    >
      <Button variant="secondary" size="lg" onPress={onCustomizeGreeting} className="w-full">
        <Text variant="ppmoriBody1High" className={buttonText}>{t`Customize your greeting`}</Text>
      </Button>
    </VoicemailState>
  );
}

interface VoicemailsUnavailableProps {
  bottomContentInset?: number;
  isRetrying: boolean;
  onRetry: () => void;
}

/** Nothing was ever loaded, which is not the same as having no messages. */
export function VoicemailsUnavailable({
  bottomContentInset,
  isRetrying,
  onRetry,
}: VoicemailsUnavailableProps) {
  const { t } = useLingui();
  return (
    <VoicemailState
      title={t`Couldn't load your voicemails`}
      text={t`Please check your connection and try again.`}
      bottomContentInset={bottomContentInset}
    >
      <Button variant="secondary" size="lg" loading={isRetrying} onPress={onRetry} className="w-full">
        <Text variant="ppmoriBody1High" className={buttonText}>{t`Try again`}</Text>
      </Button>
    </VoicemailState>
  );
}
