/*
 * Follows the machine's current step and replaces the route whenever the target changes. Each
 * change of screen is announced to the transition controller and ended after the animation, or at
 * once if none is needed. If the keyboard should stay open, a hidden field takes the focus first
 * and the route is replaced only after that. A newer target or a loss of focus cancels a
 * replacement that is still waiting.
 */
import { useIsFocused, useRouter } from "expo-router";
import { useEffect, useEffectEvent, useRef } from "react";
import { TextInput, View } from "react-native";
import { isKeyboardVisible, useKeyboardVisible } from "#/src/platform/keyboard";
import {
  ONBOARDING_BRIDGE_FOCUS_FALLBACK_MS,
  ONBOARDING_STACK_ANIMATION_DURATION_MS,
  useOnboardingTransitionController,
} from "../kit";
import { useSnapshot } from "../machine/flow";
import {
  NO_TARGET,
  type OnboardingRouteTarget,
  resolveOnboardingRouteTarget,
  resolveOnboardingTransitionKind,
  shouldBridgeKeyboardTransition,
  shouldCompleteTransitionImmediately,
} from "./route-target";

/** `bridge` focuses a hidden field, which keeps the keyboard open, and then calls `then`. `settle` ends the wait. */
function useKeyboardBridge() {
  const field = useRef<TextInput>(null);
  // Holds the `finish` of the current wait, or a function that does nothing when no wait is
  // running, so `settle` can be called at any time.
  const settleCurrent = useRef(() => {});
  const settle = () => settleCurrent.current();
  const bridge = (then: () => void) => {
    // Ends an earlier wait first, so that its callback still runs and its timer doesn't outlive
    // it.
    settle();
    // Clears the timer and itself before calling `then`, so the focus event and the fallback can't
    // both run the callback.
    const finish = () => {
      clearTimeout(fallback);
      settleCurrent.current = () => {};
      then();
    };
    // Goes on even if the field never reports focus, for example because it isn't mounted.
    const fallback = setTimeout(finish, ONBOARDING_BRIDGE_FOCUS_FALLBACK_MS);
    // Has to be set before the call of `focus`, as the focus event ends the wait through it.
    settleCurrent.current = finish;
    field.current?.focus();
  };
  return { field, bridge, settle };
}

/** Opens the screen of the machine's step. Between two steps with a field, it keeps an open keyboard open. */
export function OnboardingKeyboardRouter() {
  const target = useSnapshot(resolveOnboardingRouteTarget);
  const router = useRouter();
  const transitions = useOnboardingTransitionController();
  const { field, bridge, settle } = useKeyboardBridge();
  const isFocused = useIsFocused();
  const previousTarget = useRef(NO_TARGET);
  // Set when the route is replaced, not when the wait begins. A target that was cancelled during
  // the bridge therefore isn't taken for shown, and opens when it comes again.
  const shownTarget = useRef(NO_TARGET);
  const lastTransition = useRef(0);

  /** Opens a step's screen, and returns the function that cancels this. */
  const goTo = useEffectEvent((next: OnboardingRouteTarget) => {
    const { href } = next;
    // When focus returns and the target is still the same object, its screen is already there.
    if (href === null || next === shownTarget.current) return;
    const previous = previousTarget.current;
    previousTarget.current = next;

    const preservesKeyboard =
      isKeyboardVisible() &&
      shouldBridgeKeyboardTransition({
        previousScreen: previous.screen,
        nextScreen: next.screen,
        previousHasInput: previous.hasInput,
        nextHasInput: next.hasInput,
        nextPreserveKeyboardOnEntry: next.preserveKeyboardOnEntry,
      });
    const screenChanges = previous.screen !== null && previous.screen !== next.screen;
    const kind = resolveOnboardingTransitionKind({
      previousHasInput: previous.hasInput,
      nextHasInput: next.hasInput,
    });
    const isInstant = shouldCompleteTransitionImmediately({ previousHref: previous.href, nextHref: href });

    // The token names the newest transition. If 3 is still animating when 4 begins, the timer of 3
    // finds 4 here and leaves it running. Without a change of screen the token is null, which
    // equals no number, so `complete` does nothing.
    const token = screenChanges ? ++lastTransition.current : null;
    if (screenChanges) {
      transitions.beginTransition({
        fromScreen: previous.screen,
        toScreen: next.screen,
        kind,
        preservesKeyboard,
      });
    }
    /** Ends this transition, but not a newer one that has begun meanwhile. */
    const complete = () => {
      if (token === lastTransition.current) transitions.completeTransition();
    };

    let cancelled = false;
    const navigate = () => {
      // A cancelled wait still has to end the transition it began, though it opens nothing.
      if (cancelled) return complete();
      shownTarget.current = next;
      try {
        router.replace(href);
      } catch {
        // There is no animation to wait for if the replacement throws, so the transition ends now.
        return complete();
      }
      if (isInstant) complete();
      else setTimeout(complete, ONBOARDING_STACK_ANIMATION_DURATION_MS);
    };
    // The focus moves to the hidden field before the old screen goes, because the keyboard would
    // close along with the field that held it.
    if (preservesKeyboard) bridge(navigate);
    else navigate();

    return () => {
      // Must come before `settle`, which runs a waiting `navigate` at once: with the flag unset,
      // that would open the cancelled screen.
      cancelled = true;
      settle();
    };
  });

  useEffect(() => {
    // Waits while another screen, such as the support chat, is open over the registration: it must not be replaced.
    if (isFocused) return goTo(target);
  }, [target, isFocused]);
  // Ends a transition that may still be running when this component is removed.
  useEffect(() => () => transitions.completeTransition(), [transitions]);

  if (!useKeyboardVisible()) return null;
  // The field takes the keyboard type of the new target, so the bridge already asks for the
  // keyboard of the step that is about to open. Its fixed empty value and the other props keep it
  // away from typing, autofill and screen readers.
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="pointer-events-none absolute inset-0"
    >
      <TextInput
        ref={field}
        testID="onboarding.keyboard-bridge"
        value=""
        keyboardType={target.inputKeyboardType}
        autoComplete="off"
        autoCorrect={false}
        spellCheck={false}
        textContentType="none"
        importantForAutofill="noExcludeDescendants"
        importantForAccessibility="no"
        accessible={false}
        accessibilityLabel=""
        accessibilityHint=""
        caretHidden
        contextMenuHidden
        tabIndex={-1}
        className="absolute top-0 left-0 size-px text-transparent opacity-[0.01]"
        onFocus={settle}
      />
    </View>
  );
}
