import { Pressable, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import Animated from "react-native-reanimated";
import { DEFAULT_COUNTRY_CODE } from "#/src/foundation/phone-numbers/countries";
import { DialerActionRow } from "./dialer-action-row";
import { DialerDimensionsProvider, useDialerDimensions } from "./dialer-dimensions";
import { FirstCallPromotion } from "./first-call-promotion";
import { DialerGrid } from "./keypad/dialer-grid";
import { MatchedContactLabel } from "./matched-contact-label";
import { DIALER_INPUT_HEIGHT, DialedNumberField } from "./number-field/dialed-number-field";
import { DialerSuggestions } from "./suggestions/dialer-suggestions";
import { SUGGESTION_ROW_HEIGHT } from "./suggestions/text-style";
import { useDialerScreenController } from "./use-dialer-screen-controller";

const MATCHED_CONTACT_LABEL_TOP_OFFSET = 34;
const SUGGESTIONS_TOP_OFFSET = 4;
/** Half the height of the number's text, approximately. */
const HALF_TEXT_HEIGHT = 16;
const LEAST_GAP = 6;

export const DialerScreen = () => (
  <DialerDimensionsProvider>
    <DialerScreenContent />
  </DialerDimensionsProvider>
);

function DialerScreenContent() {
  const { topInset, valueContainerHeight } = useDialerDimensions();
  const screen = useDialerScreenController();
  const { ref, gesture, shakeStyle } = screen.valueContainer;
  // In a low window the suggestions must cover neither the number nor the keys.
  const lowestSuggestionsTop = valueContainerHeight - SUGGESTION_ROW_HEIGHT - LEAST_GAP;
  const middle = Math.min(valueContainerHeight / 2, lowestSuggestionsTop - HALF_TEXT_HEIGHT - LEAST_GAP);
  const suggestionsTop = Math.min(
    middle + DIALER_INPUT_HEIGHT / 2 + SUGGESTIONS_TOP_OFFSET,
    lowestSuggestionsTop,
  );
  const outsideTapAreaHeight = Math.max(0, (valueContainerHeight - DIALER_INPUT_HEIGHT) / 2);

  return (
    <View className="flex-1" style={{ paddingTop: topInset }}>
      <GestureDetector gesture={gesture}>
        <Animated.View
          ref={ref}
          collapsable={false}
          className="items-center justify-center px-5"
          style={[
            { height: valueContainerHeight, paddingBottom: valueContainerHeight - 2 * middle },
            shakeStyle,
          ]}
        >
          <OutsideTapArea
            onPress={screen.onPressOutsideInput}
            className="absolute inset-x-0 top-0"
            height={outsideTapAreaHeight}
          />
          <OutsideTapArea
            onPress={screen.onPressOutsideInput}
            className="absolute inset-x-0 bottom-0"
            height={outsideTapAreaHeight}
          />
          <DialedNumberField {...screen.input} />
          <MatchedContactLabel
            contact={screen.matchedContact}
            top={middle + MATCHED_CONTACT_LABEL_TOP_OFFSET}
          />
          {screen.isFirstCallPromotionVisible ? <FirstCallPromotion /> : null}
        </Animated.View>
      </GestureDetector>
      <OutsideTapArea onPress={screen.onPressOutsideInput} className="flex-1" />
      <DialerGrid {...screen.keypad} />
      <DialerSuggestions
        {...screen.suggestions}
        countryCode={DEFAULT_COUNTRY_CODE}
        top={topInset + suggestionsTop}
      />
      <DialerActionRow {...screen.actionRow} top={topInset} />
    </View>
  );
}

interface OutsideTapAreaProps {
  onPress: () => void;
  className: string;
  height?: number;
}

/** A touch beside the number ends editing it. */
const OutsideTapArea = ({ onPress, className, height }: OutsideTapAreaProps) => (
  <Pressable
    accessible={false}
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    tabIndex={-1}
    onPress={onPress}
    className={className}
    style={{ height }}
  />
);
