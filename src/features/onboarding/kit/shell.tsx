/*
 * Lays out an onboarding step: the title in the body or the top bar, and below it a body that
 * either fills the remaining height or sits in a scroll view. useBodyPlacement receives the
 * measured heights of root, title, subtitle and field, and returns the body's offset, the
 * subtitle's state and how far the body may yield to the keyboard. FilledBody and ScrollingBody
 * apply that result in their own ways. Keyboard movement runs in animated styles, while scrolling
 * and the fitted offset depend on layout measurements kept in state.
 */
import { useIsFocused } from "expo-router";
import { type ReactNode, type RefObject, useEffect, useState } from "react";
import { type ScrollViewProps, View } from "react-native";
import Animated, { FadeIn, useAnimatedStyle } from "react-native-reanimated";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { KeyboardAwareScrollView, useKeyboardAnimation, useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets, useReducedMotion } from "#/src/platform/window";
import { CtaPortal } from "./cta-portal";
import { InputAnchor, InputAnchorContext } from "./input-anchor";
import {
  getOnboardingFooterDockHeight,
  ONBOARDING_FOOTER_CLEARANCE,
  ONBOARDING_FOOTER_DOCK_VISIBLE_HEIGHT,
  ONBOARDING_KEYBOARD_CTA_GAP,
  ONBOARDING_KEYBOARD_INPUT_CLEARANCE,
} from "./layout-metrics";
import {
  fitBodyOffset,
  type KeyboardYield,
  type OnboardingBodyOffset,
  overflows,
  yieldToKeyboard,
} from "./shell-layout";
import { type OnboardingTitleVariant, SHELL_LAYOUT_TRANSITION, TitleBlock } from "./title-block";
import { ONBOARDING_TOP_BAR_CONTENT_HEIGHT, useRegisterOnboardingTopBarTitle } from "./top-bar-title";
import { type BodyStyle, useBodyPlacement } from "./use-body-placement";

interface OnboardingContentEntrance {
  durationMs?: number;
  titleDelayMs?: number;
  bodyDelayMs?: number;
}

export interface OnboardingShellProps {
  title: ReactNode;
  titleVariant?: OnboardingTitleVariant;
  titlePlacement?: "body" | "topBar";
  subtitle?: ReactNode;
  children?: ReactNode;
  bodyOffset?: OnboardingBodyOffset;
  /** The body fills the height below the title, and is not in a scroll view. */
  fillBody?: boolean;
  /**
   * Wins over fillBody. A body with neither is in a scroll view as well, and scrolls once its
   * content doesn't fit.
   */
  scrollable?: boolean;
  /**
   * Has an effect only on a filled body.
   */
  fillBodyFooterClearance?: "dock" | "full";
  /** A filled body ends above the keyboard: right above it, or with "dock" above the buttons that move with it. */
  keyboardAwareBody?: boolean;
  /**
   * Has an effect only on a filled body with keyboardAwareBody.
   */
  keyboardAwareBodyClearance?: "dock" | "keyboard";
  /** Moves an anchored field up if the keyboard would cover it. */
  keyboardAwareInputAnchor?: boolean;
  dropSubtitleWhenKeyboardOpen?: boolean;
  contentEntrance?: OnboardingContentEntrance;
  autoFocusTarget?: RefObject<{ focus(): void } | null>;
  keyboardShouldPersistTaps?: ScrollViewProps["keyboardShouldPersistTaps"];
  keyboardDismissMode?: ScrollViewProps["keyboardDismissMode"];
  testID?: string;
}

/**
 * Returns no animations without an entrance or under reduced motion, so that title and body appear
 * at once.
 */
function useEntrance(entrance: OnboardingContentEntrance | undefined) {
  const reducedMotion = useReducedMotion();
  if (!entrance || reducedMotion) return {};
  const { durationMs = 180, titleDelayMs = 0, bodyDelayMs = 0 } = entrance;
  return {
    title: FadeIn.duration(durationMs).delay(titleDelayMs),
    body: FadeIn.duration(durationMs).delay(bodyDelayMs),
  };
}

/** Title and body of a step, clear of the top bar, the buttons and the keyboard. */
function OnboardingShellRoot({
  title,
  titleVariant = "default",
  titlePlacement = "body",
  subtitle,
  children,
  bodyOffset = "default",
  fillBody = false,
  scrollable = false,
  fillBodyFooterClearance = "dock",
  keyboardAwareBody = false,
  keyboardAwareBodyClearance = "dock",
  keyboardAwareInputAnchor = false,
  dropSubtitleWhenKeyboardOpen = false,
  contentEntrance,
  autoFocusTarget,
  keyboardShouldPersistTaps = "always",
  keyboardDismissMode,
  testID,
}: OnboardingShellProps) {
  const { top } = useInsets();
  const entrance = useEntrance(contentEntrance);
  const partID = (name: string) => testID && `${testID}.${name}`;

  const inTopBar = titlePlacement === "topBar";
  useRegisterOnboardingTopBarTitle(inTopBar ? title : null, useIsFocused());
  const titleBlock = useAccessibilityAutoFocus();
  // The target takes the focus after mounting. The title block then gets no ref for the automatic
  // accessibility focus, so the two don't compete.
  useEffect(() => autoFocusTarget?.current?.focus(), [autoFocusTarget]);

  const filled = fillBody && !scrollable;
  // Each kind of body has its own prop for yielding to the keyboard: keyboardAwareBody for a
  // filled one, keyboardAwareInputAnchor for one in a scroll view.
  const placement = useBodyPlacement({
    bodyOffset,
    hasSubtitle: Boolean(subtitle),
    dropsSubtitle: dropSubtitleWhenKeyboardOpen,
    yields: filled ? keyboardAwareBody : keyboardAwareInputAnchor,
  });
  const { anchored } = placement;
  const body: BodyProps = {
    style: placement.style,
    keyboardYield: placement.keyboardYield,
    anchored,
    testID: partID("body"),
  };
  // The context passes on setAnchor for an anchored body only, since the position of a field
  // doesn't matter to the other offsets.
  const content = (
    <InputAnchorContext value={anchored ? placement.setAnchor : null}>
      <Animated.View
        entering={entrance.body}
        className={filled ? "flex-1" : undefined}
        testID={contentEntrance && partID("body-enter")}
      >
        {children}
      </Animated.View>
    </InputAnchorContext>
  );

  // The top padding is on the outer view and the measurement on the inner one, so the root height
  // leaves out the top bar.
  return (
    <View
      testID={partID("chrome-inset")}
      className="flex-1"
      style={{ paddingTop: top + ONBOARDING_TOP_BAR_CONTENT_HEIGHT }}
    >
      <View
        testID={testID}
        className="flex-1"
        onLayout={
          anchored
            ? ({ nativeEvent }) => placement.setRootHeight(Math.round(nativeEvent.layout.height))
            : undefined
        }
      >
        {inTopBar ? null : (
          <Animated.View entering={entrance.title} testID={contentEntrance && partID("title-enter")}>
            <TitleBlock
              ref={autoFocusTarget ? undefined : titleBlock}
              title={title}
              variant={titleVariant}
              subtitle={subtitle}
              subtitleState={placement.subtitleState}
              onTitleHeight={placement.setTitleHeight}
              onSubtitleHeight={placement.setSubtitleHeight}
              testID={partID("title")}
            />
          </Animated.View>
        )}
        {filled ? (
          <FilledBody
            {...body}
            footerClearance={fillBodyFooterClearance}
            keyboardClearance={keyboardAwareBody ? keyboardAwareBodyClearance : undefined}
          >
            {content}
          </FilledBody>
        ) : (
          <ScrollingBody
            {...body}
            keyboardShouldPersistTaps={keyboardShouldPersistTaps}
            keyboardDismissMode={keyboardDismissMode}
          >
            {content}
          </ScrollingBody>
        )}
      </View>
    </View>
  );
}

interface BodyProps {
  style: BodyStyle;
  keyboardYield?: KeyboardYield;
  /** Set if the body's field keeps its place when the title changes. Other bodies move along with an animation. */
  anchored: boolean;
  testID?: string;
  children?: ReactNode;
}

/**
 * Moves an anchored field together with the keyboard. A scroll view would move it only once it is focused, which is too
 * late if the keyboard is already open.
 */
function useKeyboardYieldStyle(keyboardYield: KeyboardYield | undefined) {
  const { height } = useKeyboardAnimation();
  // A negative margin pulls the body up as the keyboard rises. With a keyboardRoom of 189 and a
  // most of 108, a keyboard of 199 gives -10 and one of 300 gives -108.
  return useAnimatedStyle(() => ({
    marginTop: keyboardYield ? -yieldToKeyboard(keyboardYield, height.get()) : 0,
  }));
}

/**
 * Fills the height below the title and keeps its content clear of buttons and keyboard through the
 * bottom padding. Without keyboardClearance, the padding ignores the keyboard.
 */
function FilledBody({
  style,
  keyboardYield,
  anchored,
  footerClearance,
  keyboardClearance,
  testID,
  children,
}: BodyProps & {
  footerClearance: OnboardingShellProps["fillBodyFooterClearance"];
  keyboardClearance: OnboardingShellProps["keyboardAwareBodyClearance"];
}) {
  const { height } = useKeyboardAnimation();
  const inset = useInsets().bottom;
  const dockHeight = getOnboardingFooterDockHeight(inset);
  const dockClearance = footerClearance === "full" ? ONBOARDING_FOOTER_CLEARANCE : dockHeight;
  // With "keyboard" there are no buttons below the body.
  const clearance = keyboardClearance === "keyboard" ? inset + ONBOARDING_KEYBOARD_CTA_GAP : dockClearance;
  // What has to fit between the body and the keyboard: a small gap, and with "dock" also the
  // visible part of the buttons.
  const gap =
    ONBOARDING_KEYBOARD_CTA_GAP + (keyboardClearance === "dock" ? ONBOARDING_FOOTER_DOCK_VISIBLE_HEIGHT : 0);
  const top = useKeyboardYieldStyle(keyboardYield);
  // Takes the larger value instead of the sum, as the keyboard covers the area that the clearance
  // keeps free. For example, with a clearance of 100 and a gap of 20, a keyboard of 50 still gives
  // 100, and one of 300 gives 320.
  const bottom = useAnimatedStyle(() => ({
    paddingBottom: keyboardClearance ? Math.max(clearance, height.get() + gap) : clearance,
  }));
  return (
    <Animated.View
      layout={anchored ? undefined : SHELL_LAYOUT_TRANSITION}
      testID={testID}
      className="min-h-0 flex-1 px-6"
      style={[style, top, bottom]}
    >
      {children}
    </Animated.View>
  );
}

function ScrollingBody({
  style,
  keyboardYield,
  anchored,
  keyboardShouldPersistTaps,
  keyboardDismissMode,
  testID,
  children,
}: BodyProps & Pick<ScrollViewProps, "keyboardShouldPersistTaps" | "keyboardDismissMode">) {
  const dockHeight = getOnboardingFooterDockHeight(useInsets().bottom);
  const keyboardHeight = useKeyboardHeight();
  const top = useKeyboardYieldStyle(keyboardYield);
  // Undefined until the first layout. Until then the body keeps its planned offset and can't
  // scroll.
  const [viewportHeight, setViewportHeight] = useState<number>();
  const [contentHeight, setContentHeight] = useState<number>();
  // Measured inside the padded view. If it included the top padding, each change of the fitted
  // offset would change the height that the offset is computed from.
  const [bodyHeight, setBodyHeight] = useState(0);
  const obstruction = keyboardHeight > 0 ? ONBOARDING_KEYBOARD_INPUT_CLEARANCE : dockHeight;
  // Scrolling is off while everything fits, so that a short step stays still under the finger.
  // overflows takes the footer clearance off the content height, because the bottom padding below
  // already contains it.
  const scrolls =
    viewportHeight !== undefined &&
    contentHeight !== undefined &&
    overflows(contentHeight, viewportHeight, obstruction);
  // For example, an offset of 115 shrinks to 84 for a body of 400 in a viewport of 500. An
  // anchored body skips this, or its field would leave the common height.
  const paddingTop =
    anchored || viewportHeight === undefined
      ? style.paddingTop
      : fitBodyOffset(style.paddingTop, bodyHeight, viewportHeight);
  // For an anchored body the scroll view's own keyboard handling is off, since the margin already
  // moves the field and both together would move it twice. Its bottom padding grows by the
  // keyboard's height instead, so that the end of the content can be scrolled into view.
  return (
    <KeyboardAwareScrollView
      enabled={!anchored}
      bottomOffset={ONBOARDING_KEYBOARD_INPUT_CLEARANCE}
      scrollEnabled={scrolls}
      bounces={false}
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps={keyboardShouldPersistTaps}
      keyboardDismissMode={keyboardDismissMode}
      onLayout={({ nativeEvent }) => setViewportHeight(Math.round(nativeEvent.layout.height))}
      onContentSizeChange={(_, height) => setContentHeight(Math.round(height))}
      contentContainerStyle={{
        flexGrow: 1,
        paddingBottom: ONBOARDING_FOOTER_CLEARANCE + (anchored ? keyboardHeight : 0),
      }}
    >
      <Animated.View
        layout={anchored ? undefined : SHELL_LAYOUT_TRANSITION}
        testID={testID}
        className="px-6"
        style={[style, { paddingTop }, top]}
      >
        <View onLayout={({ nativeEvent }) => setBodyHeight(Math.round(nativeEvent.layout.height))}>
          {children}
        </View>
      </Animated.View>
    </KeyboardAwareScrollView>
  );
}

export const OnboardingShell = Object.assign(OnboardingShellRoot, {
  InputAnchor,
  PrimaryCta: CtaPortal.PrimarySlot,
  SecondaryCta: CtaPortal.SecondarySlot,
});
