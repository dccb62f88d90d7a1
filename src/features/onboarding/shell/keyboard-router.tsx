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

/** Waits until the hidden field has taken the focus; `settle` ends the wait at once. */
function useKeyboardBridge() {
  const field = useRef<TextInput>(null);
  const settleCurrent = useRef(() => {});
  const settle = () => settleCurrent.current();
  const bridge = (then: () => void) => {
    settle();
    const finish = () => {
      clearTimeout(fallback);
      settleCurrent.current = () => {};
      then();
    };
    const fallback = setTimeout(finish, ONBOARDING_BRIDGE_FOCUS_FALLBACK_MS);
    settleCurrent.current = finish;
    field.current?.focus();
  };
  return { field, bridge, settle };
}

/** Keeps the stack on the machine's step, and an open keyboard up on the way from one field to the next. */
export function OnboardingKeyboardRouter() {
  const target = useSnapshot(resolveOnboardingRouteTarget);
  const router = useRouter();
  const transitions = useOnboardingTransitionController();
  const { field, bridge, settle } = useKeyboardBridge();
  const isFocused = useIsFocused();
  const previousTarget = useRef(NO_TARGET);
  const shownTarget = useRef(NO_TARGET);
  const lastTransition = useRef(0);

  /** Answers with what cancels the step. */
  const goTo = useEffectEvent((next: OnboardingRouteTarget) => {
    const { href } = next;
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

    const token = screenChanges ? ++lastTransition.current : null;
    if (screenChanges) {
      transitions.beginTransition({
        fromScreen: previous.screen,
        toScreen: next.screen,
        kind,
        preservesKeyboard,
      });
    }
    /** A newer transition ends by itself. */
    const complete = () => {
      if (token === lastTransition.current) transitions.completeTransition();
    };

    let cancelled = false;
    const navigate = () => {
      if (cancelled) return complete();
      shownTarget.current = next;
      try {
        router.replace(href);
      } catch {
        return complete();
      }
      if (isInstant) complete();
      else setTimeout(complete, ONBOARDING_STACK_ANIMATION_DURATION_MS);
    };
    if (preservesKeyboard) bridge(navigate);
    else navigate();

    return () => {
      cancelled = true;
      settle();
    };
  });

  useEffect(() => {
    // What lies over the registration, such as the support chat, stays until the user closes it.
    if (isFocused) return goTo(target);
  }, [target, isFocused]);
  useEffect(() => () => transitions.completeTransition(), [transitions]);

  if (!useKeyboardVisible()) return null;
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
