import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Slider } from "#/src/design-system/slider";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import {
  CALL_DEFAULT_FONT_SIZE_INDEX,
  CALL_FONT_SIZE_SLIDER_MAX,
  CALL_FONT_SIZE_SLIDER_MIN,
  CALL_FONT_SIZE_SLIDER_STEP,
  CALL_FONT_SIZES,
  callDisplaySettingsActions,
  useCallDisplaySettingsStore,
} from "../../preferences";
import { useMoreOptionsTypographyStyles } from "../text-styles";

/** Called at every move of the thumb, so that the captions behind the sheet show the new size at once. */
function handleFontSizeChange(position: number): void {
  const nearest = Math.min(Math.max(position, CALL_FONT_SIZE_SLIDER_MIN), CALL_FONT_SIZE_SLIDER_MAX);
  const fontSize = CALL_FONT_SIZES[Math.round(nearest)];
  if (fontSize !== undefined) callDisplaySettingsActions.setFontSize(fontSize);
}

export function CallMoreOptionsFontSizeSection() {
  const { t } = useLingui();
  const typography = useMoreOptionsTypographyStyles();
  const { background } = useTheme().tokens.colors;
  const position = useCallDisplaySettingsStore(({ fontSize }) => CALL_FONT_SIZES.indexOf(fontSize));
  return (
    <View className="gap-1 rounded-2xl bg-neutral-weak px-4 py-3">
      <Text
        aria-hidden
        variant="ppmoriSubheadingHigh"
        allowFontScaling={false}
        className="text-neutral-strongest"
        style={typography.title}
      >
        <Trans>Font size</Trans>
      </Text>
      <View className="flex-row items-center gap-3">
        <Text
          aria-hidden
          variant="body2High"
          allowFontScaling={false}
          className="text-neutral-weak"
          style={typography.language}
        >
          A
        </Text>
        <View className="flex-1">
          <Slider
            value={position < 0 ? CALL_DEFAULT_FONT_SIZE_INDEX : position}
            min={CALL_FONT_SIZE_SLIDER_MIN}
            max={CALL_FONT_SIZE_SLIDER_MAX}
            step={CALL_FONT_SIZE_SLIDER_STEP}
            onValueChange={handleFontSizeChange}
            tint={background.brand.stronger.enabled}
            accessibilityLabel={t`Font size`}
            accessibilityHint={t`Adjusts transcript font size`}
          />
        </View>
        <Text
          aria-hidden
          variant="title2High"
          allowFontScaling={false}
          className="text-neutral-weak"
          style={typography.sliderLargeSample}
        >
          A
        </Text>
      </View>
    </View>
  );
}
