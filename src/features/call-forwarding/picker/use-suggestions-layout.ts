/*
 * Computes where the list of suggestions stands and how tall it may be, from the field's measured
 * place, its current offset and the keyboard's height. One derived value holds the top and the
 * height, and the three styles read it, so container, surface and list agree in each frame.
 * Nothing gets room until the focus animation has ended.
 */
import type { View } from "react-native";
import {
  type AnimatedRef,
  measure,
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  withTiming,
} from "react-native-reanimated";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import {
  SUGGESTION_ROW_HEIGHT,
  SUGGESTIONS_FADE_IN_DURATION,
  SUGGESTIONS_KEYBOARD_BOTTOM_GAP,
  SUGGESTIONS_SCREEN_OVERLAY_HORIZONTAL_INSET,
  SUGGESTIONS_SCREEN_OVERLAY_LAYER,
  SUGGESTIONS_TOP_MARGIN,
} from "./constants";
import {
  calculateCarrierSuggestionsKeyboardBottomGap,
  calculateCarrierSuggestionsLayout,
  isCompactCallForwardingFocusedLayout,
} from "./geometry";

interface CarrierSuggestionsLayoutOptions {
  /** The suggestions stand in it. */
  screenRef: AnimatedRef<View>;
  /** Around the field's block; it stays where it is while its content moves. */
  inputWrapperRef: AnimatedRef<View>;
  /**
   * Has to reach exactly 1, since the field is measured at that value and no sooner.
   */
  focusAnimationProgress: SharedValue<number>;
  /**
   * Added to the measured place, because the wrapper itself doesn't move with its content.
   */
  inputContainerTranslateY: SharedValue<number>;
  suggestionCount: number;
}

/** Keeps the suggestions between the field and the keyboard. */
export function useCarrierSuggestionsLayout({
  screenRef,
  inputWrapperRef,
  focusAnimationProgress,
  inputContainerTranslateY,
  suggestionCount,
}: CarrierSuggestionsLayoutOptions) {
  const { height: windowHeight } = useWindowSize();
  const { bottom } = useInsets();
  const keyboard = useKeyboardAnimation();
  const isCompactLayout = isCompactCallForwardingFocusedLayout("android", windowHeight);

  const place = useDerivedValue(() => {
    // The height counts as a distance, whichever sign the keyboard reports it with.
    const keyboardHeight = Math.abs(keyboard.height.get());
    const inputTranslateY = inputContainerTranslateY.get();
    // Until the field has arrived there is no room to measure.
    const wrapper = focusAnimationProgress.get() === 1 ? measure(inputWrapperRef) : null;
    const screen = measure(screenRef);
    // measure gives null for a view that isn't laid out, and the list then collapses to nothing
    // instead of jumping to a wrong place.
    if (!wrapper || !screen) return { top: 0, height: 0 };
    // The keyboard and the bottom inset overlap, so the larger one counts, not their sum: 300 and
    // 24 give 300, and a closed keyboard gives 24. Page positions are made relative to the screen:
    // a wrapper at 260 in a screen at 40 stands at 220.
    const layout = calculateCarrierSuggestionsLayout({
      windowHeight,
      keyboardInset: Math.max(keyboardHeight, bottom),
      modalTopInset: 0,
      // The whole screen may still be sliding in.
      inputPageY: wrapper.pageY - screen.pageY,
      inputHeight: wrapper.height,
      inputTranslateY,
      topMargin: SUGGESTIONS_TOP_MARGIN,
      keyboardBottomGap: calculateCarrierSuggestionsKeyboardBottomGap({
        isCompactLayout,
        baseGap: SUGGESTIONS_KEYBOARD_BOTTOM_GAP,
      }),
    });
    return { top: layout.screenOverlayTop, height: layout.screenOverlayAvailableHeight };
  });

  const screenOverlayContainerStyle = useAnimatedStyle(() => ({
    position: "absolute",
    left: SUGGESTIONS_SCREEN_OVERLAY_HORIZONTAL_INSET,
    right: SUGGESTIONS_SCREEN_OVERLAY_HORIZONTAL_INSET,
    top: place.get().top,
    height: place.get().height,
    zIndex: SUGGESTIONS_SCREEN_OVERLAY_LAYER,
    elevation: SUGGESTIONS_SCREEN_OVERLAY_LAYER,
    opacity: withTiming(focusAnimationProgress.get(), { duration: SUGGESTIONS_FADE_IN_DURATION }),
  }));
  const screenOverlaySurfaceStyle = useAnimatedStyle(() => ({ maxHeight: place.get().height }));
  // As tall as its rows while they fit, and no taller than the room: with space for five rows,
  // three rows take three and ten rows take five. No suggestions give a height of 0.
  const screenOverlayListStyle = useAnimatedStyle(() => ({
    height: Math.min(suggestionCount * SUGGESTION_ROW_HEIGHT, place.get().height),
    maxHeight: place.get().height,
  }));
  return { screenOverlayContainerStyle, screenOverlaySurfaceStyle, screenOverlayListStyle };
}
