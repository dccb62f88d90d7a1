import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { SelectionCard } from "#/src/design-system/selection-card";
import { useCappedTextStyle } from "#/src/design-system/text";
import { palette } from "#/src/design-system/tokens/palette";
import { useWindowSize } from "#/src/platform/window";
import { COMPACT_LAYOUT_REFERENCE_WIDTH, ONBOARDING_FONT_CAPS } from "../../kit";
import { type AttributionOptionId, findAttributionOption, ONBOARDING_ATTRIBUTION_OPTIONS } from "./options";

/** Makes the border of the selected card thicker, since there are many cards. */
export const SELECTED_RING = { boxShadow: `inset 0 0 0 1px ${palette.secondary[500]}` };

/** Allows line breaks after a slash. */
const withBreaks = (label: string) => label.replaceAll("/", "/\u200B");

const LABEL_FONT_SIZE = 18;

interface AttributionOptionCardProps {
  optionId: AttributionOptionId;
  selected: boolean;
  disabled?: boolean;
  onPressStart: (optionId: AttributionOptionId) => void;
}

function AttributionOptionCard({ optionId, selected, disabled, onPressStart }: AttributionOptionCardProps) {
  const { t } = useLingui();
  const isNarrow = useWindowSize().width < COMPACT_LAYOUT_REFERENCE_WIDTH;
  const labelStyle = useCappedTextStyle({
    fontSize: LABEL_FONT_SIZE,
    lineHeight: 22,
    // In a narrow window, larger letters would not leave enough room for long words.
    maxFontSize: isNarrow ? LABEL_FONT_SIZE : ONBOARDING_FONT_CAPS.attributionCardLabel,
  });
  const option = findAttributionOption(optionId);
  if (!option) return null;
  return (
    <SelectionCard
      size="compact"
      selected={selected}
      disabled={disabled}
      accessibilityLabel={option.label}
      accessibilityHint={t`Selects this answer`}
      onPressStart={() => onPressStart(optionId)}
      containerClassName="min-w-0 flex-1"
      className="h-[88px]"
      style={selected && SELECTED_RING}
      testID={`onboarding.attribution.option.${optionId}`}
    >
      <SelectionCard.Text>
        <SelectionCard.Title
          allowFontScaling={false}
          numberOfLines={2}
          textBreakStrategy="simple"
          className="text-left"
          style={labelStyle}
        >
          {withBreaks(option.label)}
        </SelectionCard.Title>
      </SelectionCard.Text>
    </SelectionCard>
  );
}

interface AttributionOptionGridProps {
  selected: AttributionOptionId | null;
  disabled?: boolean;
  onPressStart: (optionId: AttributionOptionId) => void;
}

const ROWS = ONBOARDING_ATTRIBUTION_OPTIONS.flatMap((_, index, options) =>
  index % 2 === 0 ? [options.slice(index, index + 2)] : [],
);

export const AttributionOptionGrid = ({ selected, ...card }: AttributionOptionGridProps) => (
  <View role="radiogroup" className="gap-2" testID="onboarding.attribution.grid">
    {ROWS.map((options, index) => (
      <View key={options[0]?.id} className="flex-row gap-2" testID={`onboarding.attribution.row.${index}`}>
        {options.map(({ id }) => (
          <AttributionOptionCard key={id} {...card} optionId={id} selected={id === selected} />
        ))}
      </View>
    ))}
  </View>
);
