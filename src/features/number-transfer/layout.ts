import { useState } from "react";
import type { LayoutChangeEvent } from "react-native";
import {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";

const TITLE_PADDING_TOP = 40;
const TITLE_PADDING_TOP_COMPACT = 20;
const TITLE_PADDING_BOTTOM = 34;
const TITLE_PADDING_BOTTOM_COMPACT = 17;
const ELEMENTS_GAP = 24;
const ELEMENTS_GAP_COMPACT = 12;
const ELEMENTS_GAP_CLASS_NAME = "gap-6";
const ELEMENTS_GAP_COMPACT_CLASS_NAME = "gap-3";
export const SHORT_SCREEN_HEIGHT = 700;
export const LARGE_FONT_SCALE = 1.3;
export const BOTTOM_MARGIN = 24;
const LAYOUT_BUFFER_SPACE = 50;

export function getSpacing(screenHeight: number, fontScale: number) {
  const isShort = screenHeight < SHORT_SCREEN_HEIGHT;
  const isCompact = isShort || fontScale >= LARGE_FONT_SCALE;
  return {
    titlePaddingTop: isCompact ? TITLE_PADDING_TOP_COMPACT : TITLE_PADDING_TOP,
    titlePaddingBottom: isCompact ? TITLE_PADDING_BOTTOM_COMPACT : TITLE_PADDING_BOTTOM,
    elementsGap: isShort ? ELEMENTS_GAP_COMPACT : ELEMENTS_GAP,
    elementsGapClassName: isShort ? ELEMENTS_GAP_COMPACT_CLASS_NAME : ELEMENTS_GAP_CLASS_NAME,
  };
}

interface AvailableSpace {
  bottomMargin: number;
  contentTopPadding: number;
  /** Negative while the keyboard is open. */
  keyboardHeight: number;
  screenHeight: number;
}

function getDefaultProviderAvailableHeight({
  bottomMargin,
  contentTopPadding,
  keyboardHeight,
  screenHeight,
}: AvailableSpace): number {
  "worklet";
  return screenHeight + keyboardHeight - contentTopPadding - bottomMargin;
}

interface Heights {
  title: number;
  select: number;
  number: number;
  button: number;
}

interface Paddings {
  elementsGap: number;
  titlePaddingTop: number;
  titlePaddingBottom: number;
}

/** What has room above the keyboard: the title gives way first, then the choice of the provider. */
export function getVisibleParts(
  available: number,
  { title, select, number, button }: Heights,
  { elementsGap, titlePaddingTop, titlePaddingBottom }: Paddings,
): { title: boolean; select: boolean } {
  "worklet";
  const fields = select + number + button + elementsGap;
  const withTitle = fields + title + titlePaddingTop + titlePaddingBottom + LAYOUT_BUFFER_SPACE;
  // A hidden title leaves a part of its height, and the button keeps off the number that is being typed.
  const withoutTitle = fields + Math.max(0, title - 2 * elementsGap) + elementsGap;
  return { title: available >= withTitle, select: available >= withoutTitle };
}

interface LayoutOptions extends Paddings {
  bottomMargin: number;
  contentTopPadding: number;
  screenHeight: number;
}

const measureInto =
  (height: SharedValue<number>) =>
  ({ nativeEvent }: LayoutChangeEvent): void =>
    height.set(nativeEvent.layout.height);

/** Follows the keyboard frame by frame, without waiting for the screen's own logic. */
export function useDefaultProviderLayoutAnimation(options: LayoutOptions) {
  const { elementsGap, titlePaddingTop, titlePaddingBottom, screenHeight } = options;
  const { bottomMargin, contentTopPadding } = options;
  const keyboard = useKeyboardAnimation();
  const isKeyboardOpen = useKeyboardVisible();
  const [isProviderFieldFocused, setProviderFieldFocused] = useState(false);
  const [buttonHeight, setButtonHeight] = useState(0);

  const titleHeight = useSharedValue(0);
  const selectInputHeight = useSharedValue(0);
  const numberInputHeight = useSharedValue(0);
  const shownButtonHeight = useSharedValue(0);
  const titleVisibility = useSharedValue(1);
  const selectInputVisibility = useSharedValue(1);
  const buttonOpacity = useSharedValue(1);

  const keyboardHeight = useDerivedValue(() => -keyboard.height.get() * keyboard.progress.get());
  useAnimatedReaction(
    () => {
      const heights = {
        title: titleHeight.get(),
        select: selectInputHeight.get(),
        number: numberInputHeight.get(),
        button: shownButtonHeight.get(),
      };
      if (!heights.title || !heights.select || !heights.number || !heights.button) return null;
      const available = getDefaultProviderAvailableHeight({
        bottomMargin,
        contentTopPadding,
        keyboardHeight: keyboardHeight.get(),
        screenHeight,
      });
      return getVisibleParts(available, heights, { elementsGap, titlePaddingTop, titlePaddingBottom });
    },
    (visible, before) => {
      if (!visible) return;
      if (visible.title !== before?.title) titleVisibility.set(withTiming(visible.title ? 1 : 0));
      if (visible.select !== before?.select) selectInputVisibility.set(withTiming(visible.select ? 1 : 0));
    },
  );

  const isFloating = isKeyboardOpen || isProviderFieldFocused || screenHeight <= SHORT_SCREEN_HEIGHT;
  return {
    titleContainerStyles: useAnimatedStyle(() => ({
      paddingTop: titlePaddingTop,
      paddingBottom: titlePaddingBottom,
      opacity: titleVisibility.get(),
      marginTop: (1 - titleVisibility.get()) * -(titlePaddingTop + titlePaddingBottom + 2 * elementsGap),
    })),
    selectInputContainerStyles: useAnimatedStyle(() => ({
      opacity: selectInputVisibility.get(),
      marginTop: (1 - selectInputVisibility.get()) * -(selectInputHeight.get() + elementsGap),
    })),
    buttonContainerStyles: useAnimatedStyle(() => ({ opacity: isFloating ? buttonOpacity.get() : 1 })),
    /** Over the agreement's lower part, whose last sentence can be scrolled clear of it. */
    isFloating,
    buttonHeight,
    setProviderFieldFocused,
    handleTitleLayout({ nativeEvent }: LayoutChangeEvent): void {
      if (titleHeight.get() === 0) titleHeight.set(nativeEvent.layout.height);
    },
    handleSelectInputContainerLayout: measureInto(selectInputHeight),
    handleNumberInputContainerLayout: measureInto(numberInputHeight),
    handleButtonLayout({ nativeEvent }: LayoutChangeEvent): void {
      shownButtonHeight.set(nativeEvent.layout.height);
      setButtonHeight(nativeEvent.layout.height);
    },
    handleScrollBeginDrag: () => buttonOpacity.set(withTiming(0)),
    handleScrollEndDrag: () => buttonOpacity.set(withTiming(1)),
  };
}
