import { useFocusEffect } from "expo-router";
import { useCallback, useDeferredValue, useEffect, useEffectEvent, useRef, useState } from "react";
import type { TextInput, View } from "react-native";
import type { TextSelection } from "#/src/foundation/phone-numbers/dialed-number";
import { appState } from "#/src/platform/app-state";
import { hasHardwareKeyboard } from "#/src/platform/keyboard";
import { useIsOffline } from "#/src/platform/network";
import { useIsFirstCallPromotionVisible } from "./first-call-promotion";
import { useDialerCopyPasteMenu } from "./number-field/use-dialer-copy-paste-menu";
import { useDialerCursorVisibility } from "./number-field/use-dialer-cursor-visibility";
import { useDialerInputShake } from "./number-field/use-dialer-input-shake";
import { useDialerValueContainerGesture } from "./number-field/use-dialer-value-container-gesture";
import { useDialerController } from "./use-dialer-controller";
import { type MatchedDialerContact, useMatchedDialerContact } from "./use-matched-dialer-contact";

const MOVES_CURSOR = /^(Arrow|Home|End)/;

/** Whether no contact has the number; while a new number is looked up the last answer stands, so that nothing flickers. */
function useIsUnknownNumber(rawValue: string, isPending: boolean, contact?: MatchedDialerContact): boolean {
  const [lastAnswer, setLastAnswer] = useState(false);
  const answer = rawValue !== "" && (isPending ? lastAnswer : !contact);
  if (answer !== lastAnswer) setLastAnswer(answer);
  return answer;
}

export function useDialerScreenController() {
  const input = useRef<TextInput>(null);
  const valueContainer = useRef<View>(null);
  const { inputShakeStyle, triggerInputShake } = useDialerInputShake();
  const dialer = useDialerController(triggerInputShake);
  const { rawValue, value, selection, appendKey, deleteLast, call } = dialer;
  const cursor = useDialerCursorVisibility(selection, value.length);
  const { armCursorDragReveal, finishCursorDragReveal, settleCursor, isCursorVisible } = cursor;

  // Deferred, so that a new digit is drawn before contacts are searched for the number.
  const searchedValue = useDeferredValue(rawValue);
  const lookup = useMatchedDialerContact(searchedValue, dialer.contactLookupRefreshToken);
  const isSearched = searchedValue === rawValue;
  const matchedContact = isSearched ? lookup.matchedContact : undefined;
  const isUnknownNumber = useIsUnknownNumber(
    rawValue,
    !isSearched || lookup.isResolvingMatchedContact,
    matchedContact,
  );
  const [pickedNumber, setPickedNumber] = useState<string>();

  const showCopyPasteMenu = useDialerCopyPasteMenu({
    container: valueContainer,
    value,
    selection,
    pasteText: dialer.pasteText,
  });
  const gesture = useDialerValueContainerGesture({
    requestShowCopyPasteMenu: showCopyPasteMenu,
    armCursorDragReveal,
    finishCursorDragReveal,
  });

  const endEditing = () => {
    cursor.cancelCursorEditing();
    dialer.setSelection({ start: value.length, end: value.length });
    input.current?.blur();
  };
  const endEditingOnLeave = useEffectEvent(endEditing);
  useEffect(() => {
    const subscription = appState.onChange((state) => state !== "active" && endEditingOnLeave());
    return () => subscription.remove();
  }, []);

  useFocusEffect(
    // The router runs the effect again for every new function.
    useCallback(() => {
      if (hasHardwareKeyboard()) input.current?.focus();
    }, []),
  );

  const changeSelection = (next: TextSelection) => {
    // Only the field needs to know a selected range: the user is choosing what to copy.
    if (next.start !== next.end) return;
    if (selection.start !== selection.end || cursor.shouldAcceptSelectionChange) {
      dialer.handleSelectionChange(next);
    } else if (next.end !== selection.end) {
      dialer.restoreSelection();
    }
  };

  const onPressKey = (key: string) => {
    settleCursor();
    return appendKey(key);
  };
  /** Keys of a real keyboard that move the cursor also show it, as a dragging finger does. */
  const onFieldKey = (key: string) => {
    if (!MOVES_CURSOR.test(key)) return;
    armCursorDragReveal();
    finishCursorDragReveal();
  };
  const onPressDelete = () => {
    settleCursor();
    deleteLast({ deleteFromEndWhenCollapsedAtStart: !isCursorVisible });
  };

  return {
    actionRow: {
      shouldShowContactMenu: isUnknownNumber,
      hasNoConnection: useIsOffline(),
      onCreateNewContact: dialer.createNewContact,
      onAddToExistingContact: dialer.addToExistingContact,
    },
    valueContainer: { ref: valueContainer, gesture, shakeStyle: inputShakeStyle },
    input: {
      input,
      value,
      selection,
      shouldControlSelection: cursor.shouldControlSelection,
      isCursorVisible,
      onKey: onFieldKey,
      onSubmit: call,
      onChangeText: dialer.handleChangeText,
      onSelectionChange: changeSelection,
      onTap: showCopyPasteMenu,
      onLongPressStart: armCursorDragReveal,
      onLongPressEnd: finishCursorDragReveal,
    },
    onPressOutsideInput: endEditing,
    matchedContact,
    isFirstCallPromotionVisible: useIsFirstCallPromotionVisible(rawValue !== ""),
    suggestions: {
      rawValue: searchedValue,
      hidden: rawValue === pickedNumber || !isUnknownNumber,
      onSelectNumber: (number: string) => setPickedNumber(dialer.setDialedNumber(number)),
    },
    keypad: {
      onPressKey,
      onPressCall: call,
      onPressDelete,
      canDelete: value !== "",
      isStartingCall: dialer.isStartingCall,
    },
  };
}
