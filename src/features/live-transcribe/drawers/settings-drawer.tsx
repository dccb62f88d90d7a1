import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { Pressable, View } from "react-native";
import { BottomSheetContentView } from "#/src/design-system/bottom-sheet-content";
import { Chip } from "#/src/design-system/chip";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Slider } from "#/src/design-system/slider";
import { Switch } from "#/src/design-system/switch";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import {
  DEFAULT_FONT_SIZE_INDEX,
  FONT_SIZES,
  liveTranscribeSettingsActions,
  SLIDER_MAX,
  SLIDER_MIN,
  SLIDER_STEP,
  useLiveTranscribeSettingsStore,
} from "../settings-store";
import { useDrawerLayout } from "./height-under-drawer";

/** The letters at the slider's ends show its range, so they keep their sizes. */
const SMALL_LETTER = "A";
const LARGE_LETTER = "A";

function setFontSizeFromSlider(value: number): void {
  const size = FONT_SIZES[Math.round(Math.min(Math.max(value, SLIDER_MIN), SLIDER_MAX))];
  if (size !== undefined) liveTranscribeSettingsActions.setFontSize(size);
}

function FontSizeBlock({ tint }: { tint: string }) {
  const { t } = useLingui();
  const index = FONT_SIZES.indexOf(useLiveTranscribeSettingsStore((settings) => settings.fontSize));
  return (
    <View className="gap-2">
      <Text aria-hidden variant="subheadingNormal" className="text-neutral-weak">
        {t`Font size`}
      </Text>
      <View className="flex-row items-center gap-2">
        <Text aria-hidden variant="body2High" allowFontScaling={false} className="text-neutral-weak">
          {SMALL_LETTER}
        </Text>
        <View className="min-w-0 flex-1">
          <Slider
            min={SLIDER_MIN}
            max={SLIDER_MAX}
            step={SLIDER_STEP}
            value={index === -1 ? DEFAULT_FONT_SIZE_INDEX : index}
            onValueChange={setFontSizeFromSlider}
            tint={tint}
            aria-label={t`Font size`}
          />
        </View>
        <Text
          aria-hidden
          variant="title2High"
          allowFontScaling={false}
          className="text-neutral-weak"
          style={{ fontFamily: "PPMori-Semibold" }}
        >
          {LARGE_LETTER}
        </Text>
      </View>
    </View>
  );
}

function FontWeightBlock({ tint }: { tint: string }) {
  const { t } = useLingui();
  const fontWeight = useLiveTranscribeSettingsStore((settings) => settings.fontWeight);
  const weights = [
    { value: "400", label: t`Regular`, fontFamily: "Inter-Regular" },
    { value: "600", label: t`Semi-bold`, fontFamily: "Inter-SemiBold" },
    { value: "700", label: t`Bold`, fontFamily: "Inter-Bold" },
  ];
  return (
    <View className="gap-2">
      <Text variant="subheadingNormal" className="text-neutral-weak">{t`Font weight`}</Text>
      <View
        role="radiogroup"
        aria-label={t`Font weight`}
        accessibilityHint={t`Choose the transcription font weight`}
        className="flex-row gap-2"
      >
        {weights.map(({ value, label, fontFamily }) => {
          const isChosen = value === fontWeight;
          return (
            <View key={value} className="min-w-0 flex-1 basis-0">
              <Chip asChild variant="neutral" size="lg" className="h-auto min-h-11 max-w-none px-1 py-2">
                <Pressable
                  role="radio"
                  aria-checked={isChosen}
                  aria-label={label}
                  accessibilityHint={t`Sets the transcription font weight`}
                  onPress={() => liveTranscribeSettingsActions.setFontWeight(value)}
                  style={isChosen && { backgroundColor: tint }}
                >
                  <Text
                    variant="subheadingHigh"
                    numberOfLines={1}
                    adjustsFontSizeToFit
                    minimumFontScale={0.5}
                    maxFontSize={16}
                    className={cn(
                      "text-center",
                      isChosen ? "text-onsecondary-strongest" : "text-neutral-stronger",
                    )}
                    style={{ fontFamily }}
                  >
                    {label}
                  </Text>
                </Pressable>
              </Chip>
            </View>
          );
        })}
      </View>
    </View>
  );
}

/** How the transcript looks. */
export function SettingsDrawer() {
  const { t } = useLingui();
  const router = useRouter();
  const tint = useTheme().tokens.colors.background.secondary.weakest.selected;
  const isShakeToClearEnabled = useLiveTranscribeSettingsStore((settings) => settings.isShakeToClearEnabled);
  return (
    <BottomSheetContentView
      onLayout={useDrawerLayout()}
      androidPadding={24}
      className="gap-6 bg-neutral-stronger px-5 pt-5"
    >
      <View className="justify-center">
        <Text variant="ppmoriBody1High" role="heading" className="px-11 text-center text-neutral-stronger">
          {t`Style Settings`}
        </Text>
        <IconButton
          variant="grey"
          aria-label={t`Close`}
          onPress={() => router.back()}
          className="absolute -right-2.5"
        >
          <MavuIcon name="x" size={24} className="text-icon-neutral-strongest" />
        </IconButton>
      </View>
      <FontSizeBlock tint={tint} />
      <FontWeightBlock tint={tint} />
      <View className="min-h-11 flex-row items-center justify-between gap-4">
        <Text aria-hidden variant="subheadingNormal" className="min-w-0 flex-1 text-neutral-strongest">
          {t`Shake to clear typed text`}
        </Text>
        <Switch
          value={isShakeToClearEnabled}
          onValueChange={liveTranscribeSettingsActions.setShakeToClearEnabled}
          tint={tint}
          accessibilityLabel={t`Shake to clear typed text`}
        />
      </View>
    </BottomSheetContentView>
  );
}
