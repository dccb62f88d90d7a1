import { useState } from "react";
import { type LayoutChangeEvent, Pressable, View } from "react-native";
import type { AnimatedStyle } from "react-native-reanimated";
import { Chip } from "#/src/design-system/chip";
import { FadingView } from "#/src/design-system/fading-view";
import { AnimatedText } from "#/src/design-system/text";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import type { CallForwardingCarrierOption } from "#/src/services/call-forwarding/carrier-options";
import { CALL_FORWARDING_TEXT_MAX_FONT_SIZE, LABEL_BOTTOM_MARGIN } from "./constants";
import { getCarrierAccessibilityHint } from "./search";

/** In a narrower window, or as much less with large letters, three names don't fit beside each other. */
const LEAST_WIDTH_FOR_THREE = 350;

interface FeaturedCarriersProps {
  carriers: readonly CallForwardingCarrierOption[];
  selectedId?: string;
  labelMaxFontSize: number;
  onSelect: (id: string) => void;
  getAccessibilityHint: (name: string) => string;
}

function FeaturedCarriers({
  carriers,
  selectedId,
  labelMaxFontSize,
  onSelect,
  getAccessibilityHint,
}: FeaturedCarriersProps) {
  const [pressedId, setPressedId] = useState<string>();
  const fitsThree = useWindowSize().width >= LEAST_WIDTH_FOR_THREE * useFontScale();
  return (
    <View role="radiogroup" testID="featured-carriers" className="flex-row flex-wrap gap-3">
      {carriers.map(({ id, name }) => (
        <Pressable
          key={id}
          role="radio"
          accessibilityLabel={name}
          accessibilityHint={getAccessibilityHint(name)}
          aria-checked={id === selectedId}
          onPressIn={() => setPressedId(id)}
          onPressOut={() => setPressedId(undefined)}
          onPress={() => onSelect(id)}
          className={fitsThree ? "grow basis-[30%]" : "grow basis-[45%]"}
        >
          <Chip
            variant="base"
            size="lg"
            state={id === selectedId ? "selected" : id === pressedId ? "pressed" : "default"}
            className="w-full max-w-full border-neutral-strongest bg-neutral-strong"
          >
            <Chip.Label maxFontSize={labelMaxFontSize}>{name}</Chip.Label>
          </Chip>
        </Pressable>
      ))}
    </View>
  );
}

interface CarrierChipsSectionProps {
  label: string;
  carriers: readonly CallForwardingCarrierOption[];
  selectedId?: string;
  isHidden: boolean;
  /** A chosen carrier takes the chips' place. */
  areChipsHidden: boolean;
  containerStyle?: AnimatedStyle;
  labelStyle?: AnimatedStyle;
  featuredCarriersStyle?: AnimatedStyle;
  onLayout?: (event: LayoutChangeEvent) => void;
  onSelect: (id: string) => void;
}

export const CarrierChipsSection = ({
  label,
  carriers,
  selectedId,
  isHidden,
  areChipsHidden,
  containerStyle,
  labelStyle,
  featuredCarriersStyle,
  onLayout,
  onSelect,
}: CarrierChipsSectionProps) => (
  <FadingView
    testID="call-forwarding-layout-carrier-chips-container"
    hidden={isHidden}
    onLayout={onLayout}
    className="px-2"
    style={containerStyle}
  >
    <AnimatedText
      variant="headlineHigh"
      maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.carrierPrompt}
      className="text-center text-neutral-stronger"
      style={[{ marginBottom: LABEL_BOTTOM_MARGIN }, labelStyle]}
    >
      {label}
    </AnimatedText>
    <FadingView
      testID="call-forwarding-layout-featured-carriers-container"
      hidden={areChipsHidden}
      style={featuredCarriersStyle}
    >
      <FeaturedCarriers
        carriers={carriers}
        selectedId={selectedId}
        labelMaxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.carrierChipLabel}
        onSelect={onSelect}
        getAccessibilityHint={getCarrierAccessibilityHint}
      />
    </FadingView>
  </FadingView>
);
