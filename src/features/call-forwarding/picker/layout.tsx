/*
 * Lays out the call forwarding screen: header, carrier chips, search field and action button in
 * one scroll view, followed by the suggestions and the call overlay. useCarrierPicker owns the
 * text, the selection and the search state, and this component hands its values and handlers to
 * the parts. Sizes flow the other way: layout handlers report them to the animation, whose styles
 * go to the header and the field and whose values also go into the layout of the suggestions. A
 * search stops scrolling, hides the button and mounts the suggestions.
 */
import { type ReactNode, useRef } from "react";
import { ScrollView, View } from "react-native";
import Animated, { useAnimatedRef } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { FadingView } from "#/src/design-system/fading-view";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { accessibility } from "#/src/platform/accessibility";
import { useInsets } from "#/src/platform/window";
import { CallForwardingLayoutCta, CarrierBackButton, type PrimaryAction } from "./buttons";
import { CallForwardingCallOverlay, type CallOverlayProps } from "./call-overlay";
import { CarrierChipsSection } from "./carrier-chips";
import {
  FEATURED_CARRIERS_INPUT_TOP_MARGIN,
  MODAL_HEADER_CONTENT_TOP_PADDING,
  SCREEN_TOP_PADDING,
} from "./constants";
import { CallForwardingLayoutHeader } from "./header";
import { normalizeFocusedTitle } from "./search";
import { CarrierSearchField } from "./search-field";
import { CarrierSuggestions } from "./suggestions";
import { type CarrierInput, useCarrierPicker } from "./use-carrier-picker";
import { useCarrierSuggestionsLayout } from "./use-suggestions-layout";

export { CallForwardingHeaderIcon } from "./header";

export interface CallForwardingLayoutProps {
  title: string;
  titleClassName?: string;
  subtitle: string;
  subtitleClassName?: string;
  icon?: { children: ReactNode };
  /**
   * Passed whole to the picker; only the label and the placeholder are also read here.
   */
  carrierInput: CarrierInput;
  primaryAction: PrimaryAction;
  callOverlay?: CallOverlayProps;
  /**
   * Goes on the outer view, while testID names the scroll view inside it.
   */
  className?: string;
  testID?: string;
}

/** The screen on which the user names their carrier and then acts. */
export function CallForwardingLayout({
  title,
  titleClassName,
  subtitle,
  subtitleClassName,
  icon,
  carrierInput,
  primaryAction,
  callOverlay,
  className,
  testID = "call-forwarding-layout",
}: CallForwardingLayoutProps) {
  // Added to 16 below the content, so an inset of 34 leaves 50 under the button.
  const { bottom } = useInsets();
  const picker = useCarrierPicker(carrierInput);
  const { animation, scroll, isSearching, selectedId } = picker;
  // endSearch takes an optional carrier name, so it is wrapped here and in the handlers below: an
  // event handed over as its argument would be looked up as a name, and a failed lookup empties
  // the field.
  useBackEnds(isSearching, () => picker.endSearch());
  const styles = animation.selectCarrierAnimationStyles;
  const layouts = animation.selectCarrierLayoutHandlers;
  // The views that carry these two refs set collapsable to false; otherwise Android may flatten
  // them away and leave no native view to measure.
  const screenRef = useAnimatedRef<View>();
  const inputWrapperRef = useAnimatedRef<View>();
  // The count is taken after filtering, so it changes while the user types.
  const suggestions = useCarrierSuggestionsLayout({
    ...animation.selectCarrierAnimationValues,
    screenRef,
    inputWrapperRef,
    suggestionCount: picker.suggestions.length,
  });
  const action = useRef<View>(null);
  /** Moves the focus on to the button: the pressed carrier disappears, and the field would begin another search. */
  const goOnWith = (choose: (id: string) => void) => (id: string) => {
    // The choice comes first: for a suggestion it also ends the search, and with it the hiding of
    // the button that is about to receive the focus.
    choose(id);
    // Waiting a frame gives React time to render the choice. The ref is read inside the callback,
    // so it points at the button as it is by then.
    requestAnimationFrame(() => accessibility.setFocus(action.current));
  };

  // The suggestions are a sibling after the scroll view and not its child, so they neither scroll
  // with the content nor get clipped by it. Taps persist when handled, so pressing the clear
  // button or a chip works at once while the keyboard is up. The chip section gets two separate
  // flags, one for a running search and one for a carrier already selected.
  return (
    <View
      ref={screenRef}
      collapsable={false}
      className={cn("flex-1 bg-miscellaneous-sheet-background-neutral", className)}
    >
      <ScrollView
        ref={scroll.scrollViewRef}
        testID={testID}
        scrollEnabled={!isSearching && scroll.isScrollEnabled}
        nestedScrollEnabled
        keyboardDismissMode="none"
        keyboardShouldPersistTaps="handled"
        contentContainerClassName="grow px-4"
        contentContainerStyle={{
          paddingTop: SCREEN_TOP_PADDING + MODAL_HEADER_CONTENT_TOP_PADDING,
          paddingBottom: bottom + 16,
        }}
      >
        <CallForwardingLayoutHeader
          icon={icon}
          title={{ children: title, className: titleClassName }}
          subtitle={{ children: subtitle, className: subtitleClassName }}
          focusedTitle={normalizeFocusedTitle(title)}
          iconStyle={animation.iconStyle}
          bigTitleStyle={animation.bigTitleStyle}
          smallTitleStyle={animation.smallTitleStyle}
          subtitleStyle={animation.subtitleStyle}
          onIconLayout={animation.handleIconLayout}
          onBigTitleLayout={animation.handleBigTitleLayout}
          onSmallTitleLayout={animation.handleSmallTitleLayout}
          onSubtitleLayout={animation.handleSubtitleLayout}
        />
        <View onLayout={layouts.onLayout} className="grow justify-center py-6">
          <CarrierChipsSection
            label={carrierInput.label}
            carriers={picker.featured}
            selectedId={selectedId}
            isHidden={isSearching}
            areChipsHidden={selectedId !== undefined}
            containerStyle={styles.chipsContainer}
            labelStyle={styles.label}
            featuredCarriersStyle={styles.featuredCarriers}
            onLayout={layouts.onChipsContainerLayout}
            onSelect={goOnWith(picker.chooseChip)}
          />
          <View
            ref={inputWrapperRef}
            onLayout={layouts.onInputLayout}
            collapsable={false}
            style={{ marginTop: FEATURED_CARRIERS_INPUT_TOP_MARGIN }}
          >
            <Animated.View style={styles.inputContainer}>
              <CarrierBackButton
                isFocused={isSearching}
                style={styles.backButton}
                onLayout={layouts.onBackButtonLayout}
                onPress={() => picker.endSearch()}
              />
              <CarrierSearchField
                value={picker.text}
                placeholder={carrierInput.placeholder}
                isFocused={isSearching}
                hasSelection={selectedId !== undefined}
                onFocus={picker.beginSearch}
                onChangeText={picker.changeText}
                onBlur={picker.handleBlur}
                onSubmitEditing={() => picker.endSearch()}
                onClearSelection={picker.clear}
              />
            </Animated.View>
          </View>
        </View>
        <FadingView
          testID="call-forwarding-layout-button-container"
          hidden={isSearching}
          style={{ opacity: isSearching ? 0 : 1 }}
        >
          <CallForwardingLayoutCta ref={action} primaryAction={primaryAction} />
        </FadingView>
      </ScrollView>
      {isSearching ? (
        <CarrierSuggestions
          presentation="screen"
          containerStyle={suggestions.screenOverlayContainerStyle}
          surfaceStyle={suggestions.screenOverlaySurfaceStyle}
          listStyle={suggestions.screenOverlayListStyle}
          suggestions={picker.suggestions}
          noResultsValue={picker.noResultsValue}
          onSuggestionPress={goOnWith(picker.chooseSuggestion)}
        />
      ) : null}
      {callOverlay ? <CallForwardingCallOverlay {...callOverlay} /> : null}
    </View>
  );
}
