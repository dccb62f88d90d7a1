/*
 * Turns two progress values, one for the search focus and one for the chosen carrier, into the
 * animated styles of the picker's parts. Layout handlers store what the views report, and the two
 * animate functions move the progress between 0 and 1. The styles follow these shared values
 * without a React render. The field's offset is derived before the styles, because the container's
 * style reads it, and it is also returned raw for code that has to follow the field.
 */
import type { LayoutChangeEvent } from "react-native";
import {
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import {
  BACK_BUTTON_BOTTOM_MARGIN,
  FOCUSED_ICON_TRANSLATE_Y,
  FOCUSED_TITLE_TRANSLATE_Y,
  SEARCH_FOCUS_ANIMATION_DURATION,
  SELECTED_SHIFT,
} from "./constants";
import {
  calculateFocusedInputContainerTranslateY,
  calculateFocusedInputHeaderTranslate,
  calculateHighestFieldTop,
  isCompactCallForwardingFocusedLayout,
} from "./geometry";

const SELECT_CARRIER_ANIMATION_DURATION = 300;
const BIG_TITLE_RISE = 32;

/** A height that a view reports; 0 until it has. */
function useMeasured(
  edge: "height" | "y" = "height",
): [SharedValue<number>, (event: LayoutChangeEvent) => void] {
  const measured = useSharedValue(0);
  // Writing to a shared value doesn't render the component again, so a late measurement reaches
  // the styles directly.
  return [measured, ({ nativeEvent }) => measured.set(nativeEvent.layout[edge])];
}

/** How the carrier picker's parts make room for the search, and for the chosen carrier. */
export function useCallForwardingLayoutAnimation({ initiallySelected = false } = {}) {
  const focus = useSharedValue(0);
  // Read at mount: a carrier known by then starts at 1, so the label stands shifted without an
  // animation. A later change of the option does nothing; animateSelectCarrier has to be called.
  const selected = useSharedValue(initiallySelected ? 1 : 0);
  const [iconHeight, handleIconLayout] = useMeasured();
  const [bigTitleHeight, handleBigTitleLayout] = useMeasured();
  const [smallTitleHeight, handleSmallTitleLayout] = useMeasured();
  const [subtitleHeight, handleSubtitleLayout] = useMeasured();
  const [chipsContainerHeight, onChipsContainerLayout] = useMeasured();
  const [selectCarrierTopOffset, onLayout] = useMeasured("y");
  const [backButtonHeight, onBackButtonLayout] = useMeasured();
  const [inputOffset, onInputLayout] = useMeasured("y");
  const fontScale = useFontScale();
  const isCompactLayout = isCompactCallForwardingFocusedLayout("android", useWindowSize().height);

  const inputContainerTranslateY = useDerivedValue(() => {
    // The icon's height is divided by 1 + focus, so a height of 80 counts as 80 at rest and 40 in
    // full focus. Both ends agree with iconStyle, whose scale goes from 1 to 0.5; change the two
    // together.
    const translateY = calculateFocusedInputContainerTranslateY({
      focusAnimationProgress: focus.get(),
      selectCarrierAnimationProgress: selected.get(),
      targetHeaderTranslateY: calculateFocusedInputHeaderTranslate({
        isCompactLayout,
        iconHeight: iconHeight.get(),
        scaledIconHeight: iconHeight.get() / (1 + focus.get()),
        bigTitleHeight: bigTitleHeight.get(),
        smallTitleHeight: smallTitleHeight.get(),
        subtitleHeight: subtitleHeight.get(),
      }),
      selectCarrierTopOffset: selectCarrierTopOffset.get(),
      chipsContainerHeight: chipsContainerHeight.get(),
      backButtonHeight: backButtonHeight.get(),
      fontScale,
      appliesAndroidFocusedInputStackLift: true,
    });
    const highestTop = calculateHighestFieldTop({
      iconHeight: iconHeight.get(),
      smallTitleHeight: smallTitleHeight.get(),
      backButtonHeight: backButtonHeight.get(),
    });
    const restingTop = selectCarrierTopOffset.get() + inputOffset.get();
    // A larger offset lies lower on the screen, so the maximum keeps the field from rising past
    // highestTop. With a resting top of 300 and a highest top of 120, the bound in full focus is
    // -180, and a computed -220 becomes -180. At rest the bound is -SELECTED_SHIFT.
    return Math.max(translateY, focus.get() * (highestTop - restingTop) - SELECTED_SHIFT * (1 - focus.get()));
  });

  const iconStyle = useAnimatedStyle(() => ({
    opacity: 1,
    transform: [{ translateY: FOCUSED_ICON_TRANSLATE_Y * focus.get() }, { scale: 1 - 0.5 * focus.get() }],
  }));
  const bigTitleStyle = useAnimatedStyle(() => ({
    opacity: 1 - focus.get(),
    transform: [{ translateY: -BIG_TITLE_RISE * focus.get() }],
  }));
  // Taken out of the flow, so that it can fade in over the big title without pushing the parts
  // below it.
  const smallTitleStyle = useAnimatedStyle(() => ({
    position: "absolute",
    opacity: focus.get(),
    transform: [{ translateY: FOCUSED_TITLE_TRANSLATE_Y * focus.get() }],
  }));
  const subtitleStyle = useAnimatedStyle(() => ({ opacity: 1 - focus.get() }));
  const chipsContainer = useAnimatedStyle(() => ({ opacity: 1 - focus.get() }));
  const label = useAnimatedStyle(() => ({ transform: [{ translateY: SELECTED_SHIFT * selected.get() }] }));
  // Focus and selection can both be 1, which would give -1, hence the lower bound of 0. Halfway,
  // 0.3 and 0.5 leave 0.2.
  const featuredCarriers = useAnimatedStyle(() => ({
    opacity: Math.max(0, 1 - focus.get() - selected.get()),
  }));
  const backButton = useAnimatedStyle(() => ({
    opacity: focus.get(),
    transform: [{ translateY: -focus.get() * (backButtonHeight.get() + BACK_BUTTON_BOTTOM_MARGIN) }],
  }));
  const inputContainer = useAnimatedStyle(() => ({
    transform: [{ translateY: inputContainerTranslateY.get() }],
  }));

  return {
    iconStyle,
    bigTitleStyle,
    smallTitleStyle,
    subtitleStyle,
    selectCarrierAnimationStyles: { chipsContainer, label, featuredCarriers, backButton, inputContainer },
    selectCarrierAnimationValues: { focusAnimationProgress: focus, inputContainerTranslateY },
    selectCarrierLayoutHandlers: { onLayout, onChipsContainerLayout, onBackButtonLayout, onInputLayout },
    handleIconLayout,
    handleBigTitleLayout,
    handleSmallTitleLayout,
    handleSubtitleLayout,
    // The timing starts from the current value, so a blur in the middle of the focus animation
    // turns back from where it is.
    animateSearchInputFocus: (focused: boolean) =>
      focus.set(withTiming(focused ? 1 : 0, { duration: SEARCH_FOCUS_ANIMATION_DURATION })),
    animateSelectCarrier: (isSelected: boolean) =>
      selected.set(withTiming(isSelected ? 1 : 0, { duration: SELECT_CARRIER_ANIMATION_DURATION })),
  };
}
