import { useLingui } from "@lingui/react/macro";
import { type RefObject, useEffect, useEffectEvent } from "react";
import { TextInput, type TextStyle } from "react-native";
import { hexToRgbTriplet } from "#/src/design-system/hex-to-rgb-triplet";
import { useTheme } from "#/src/design-system/theme";
import type { TextSelection } from "#/src/foundation/phone-numbers/dialed-number";
import {
  addTextInputLongPressEndListener,
  addTextInputLongPressStartListener,
  addTextInputTapListener,
  getViewTag,
  installTextInputLongPressHandler,
  setTextInputCursorVisible,
  suppressNativeTextActions,
  type TextInputListener,
} from "#/src/platform/native-ui";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { useDialerDimensions } from "../dialer-dimensions";
import { fitFontSize } from "./fit-font-size";

export const DIALER_INPUT_HEIGHT = 56;
/** On each side of the number. */
const DIALER_INPUT_MARGIN = 20;
/** In a low window the number stands beside the buttons in the corner. */
const MARGIN_BESIDE_BUTTONS = 56;
const LOW_NUMBER_AREA = 130;
/** The font size's part of the area's height: the contact's name and the suggestions need the rest. */
const MAX_HEIGHT_SHARE = 1 / 3;

const ANDROID_DIALER_INPUT_STYLE: TextStyle = {
  includeFontPadding: false,
  paddingVertical: 0,
  textAlignVertical: "center",
};

interface DialedNumberFieldProps {
  input: RefObject<TextInput | null>;
  value: string;
  selection: TextSelection;
  /** Otherwise the field moves its cursor by itself. */
  shouldControlSelection: boolean;
  isCursorVisible: boolean;
  /** A key of a real keyboard. */
  onKey: (key: string) => void;
  onSubmit: () => void;
  onChangeText: (text: string) => void;
  onSelectionChange: (selection: TextSelection) => void;
  onTap: () => void;
  onLongPressStart: () => void;
  onLongPressEnd: () => void;
}

type PressHandlers = Pick<DialedNumberFieldProps, "input" | "onTap" | "onLongPressStart" | "onLongPressEnd">;

function useNativePresses({ input, ...handlers }: PressHandlers): void {
  const onTap = useEffectEvent(handlers.onTap);
  const onLongPressStart = useEffectEvent(handlers.onLongPressStart);
  const onLongPressEnd = useEffectEvent(handlers.onLongPressEnd);
  useEffect(() => {
    const tag = getViewTag(input);
    if (tag === null) return;
    suppressNativeTextActions(tag);
    installTextInputLongPressHandler(tag);
    // The events come for every field of the app.
    const ofThisField =
      (listener: () => void): TextInputListener =>
      ({ viewTag }) =>
        viewTag === tag && listener();
    const subscriptions = [
      addTextInputTapListener(ofThisField(() => onTap())),
      addTextInputLongPressStartListener(ofThisField(() => onLongPressStart())),
      addTextInputLongPressEndListener(ofThisField(() => onLongPressEnd())),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [input]);
}

/** Digits come from the keypad: the field never opens the phone's keyboard, and shows its cursor only during edits. */
export function DialedNumberField({
  input,
  value,
  selection,
  shouldControlSelection,
  isCursorVisible,
  onKey,
  onSubmit,
  onChangeText,
  onSelectionChange,
  ...presses
}: DialedNumberFieldProps) {
  const { t } = useLingui();
  const { colors, typography } = useTheme().tokens;
  const { fontFamily, fontSize, weight, letterSpacing, maxScale } = typography.ppmoriLargetitleHigh;
  const { valueContainerHeight } = useDialerDimensions();
  const scaledFontSize = fontSize * Math.min(useFontScale(), maxScale);
  const highestFontSize = Math.min(scaledFontSize, valueContainerHeight * MAX_HEIGHT_SHARE);
  const { width } = useWindowSize();
  const margin = valueContainerHeight < LOW_NUMBER_AREA ? MARGIN_BESIDE_BUTTONS : DIALER_INPUT_MARGIN;
  useNativePresses({ input, ...presses });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of text or selection brings the native cursor back
  useEffect(() => {
    const tag = getViewTag(input);
    if (tag !== null) setTextInputCursorVisible(tag, isCursorVisible);
  }, [input, isCursorVisible, selection.start, selection.end, value.length]);

  return (
    <TextInput
      ref={input}
      value={value}
      selection={shouldControlSelection ? selection : undefined}
      onPress={presses.onTap}
      onKeyPress={({ nativeEvent }) => onKey(nativeEvent.key)}
      onSubmitEditing={onSubmit}
      blurOnSubmit={false}
      onChangeText={onChangeText}
      onSelectionChange={({ nativeEvent }) => onSelectionChange(nativeEvent.selection)}
      accessibilityLabel={t`Dialed number`}
      accessibilityHint={t`Selects the dialed number text without opening the keyboard`}
      accessibilityValue={{ text: value || t`Add number` }}
      // "tel" would open the keyboard in spite of `showSoftInputOnFocus`.
      inputMode="none"
      keyboardType="phone-pad"
      autoComplete="tel"
      showSoftInputOnFocus={false}
      selectTextOnFocus={false}
      caretHidden={!isCursorVisible}
      cursorColor={colors.icon.brand.strong}
      selectionHandleColor={colors.icon.brand.strong}
      selectionColor={`rgba(${hexToRgbTriplet(colors.icon.brand.strong)}, 0.2)`}
      underlineColorAndroid="transparent"
      allowFontScaling={false}
      className="w-full text-center text-neutral-strongest web:outline-none"
      style={[
        ANDROID_DIALER_INPUT_STYLE,
        {
          height: DIALER_INPUT_HEIGHT,
          fontFamily,
          fontWeight: weight,
          letterSpacing,
          fontSize: fitFontSize(value, highestFontSize, width - 2 * margin),
        },
      ]}
    />
  );
}
