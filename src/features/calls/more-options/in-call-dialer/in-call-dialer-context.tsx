import { createContext, type ReactNode, type RefObject, use, useRef, useState } from "react";
import type { TextInput } from "react-native";
import { useTheme } from "#/src/design-system/theme";
import type { ThemeTokens } from "#/src/design-system/tokens/types";
import { DEFAULT_COUNTRY_CODE } from "#/src/foundation/phone-numbers/countries";
import { formatDialedInput, normalizeDialedInput } from "#/src/foundation/phone-numbers/dialed-number";
import { type DialerLayoutMode, type DialerPresentation, getDialerPresentation } from "./presentation";

interface InCallDialerValue {
  canDelete: boolean;
  canSubmit: boolean;
  displayValue: string;
  inputRef: RefObject<TextInput | null>;
  layoutMode: DialerLayoutMode;
  presentation: DialerPresentation;
  tokens: ThemeTokens;
  /** Shows the caret; the phone's keyboard stays away. */
  focusInput(): void;
  onChangeText(text: string): void;
  onPressCall(): void;
  onPressDelete(): void;
  onPressKey(value: string): void;
}

const InCallDialerContext = createContext<InCallDialerValue | null>(null);

export function useInCallDialer(): InCallDialerValue {
  const dialer = use(InCallDialerContext);
  if (!dialer) throw new Error("InCallDialer components must be used inside InCallDialer.Provider");
  return dialer;
}

interface InCallDialerProviderProps {
  layoutMode: DialerLayoutMode;
  onPressCall: (number: string) => void;
  children: ReactNode;
}

/** Holds the number while the page is shown. */
export function InCallDialerProvider({ layoutMode, onPressCall, children }: InCallDialerProviderProps) {
  const { tokens } = useTheme();
  const inputRef = useRef<TextInput>(null);
  const [number, setNumber] = useState("");
  const isEmpty = number === "";

  const dialer: InCallDialerValue = {
    canDelete: !isEmpty,
    canSubmit: !isEmpty,
    displayValue: formatDialedInput(number, DEFAULT_COUNTRY_CODE),
    inputRef,
    layoutMode,
    presentation: getDialerPresentation(layoutMode, tokens.typography),
    tokens,
    focusInput: () => inputRef.current?.focus(),
    onChangeText: (text) => setNumber(normalizeDialedInput(text)),
    onPressCall() {
      if (!isEmpty) onPressCall(number);
    },
    onPressDelete: () => setNumber((current) => current.slice(0, -1)),
    onPressKey: (value) => setNumber((current) => current + value),
  };
  return <InCallDialerContext value={dialer}>{children}</InCallDialerContext>;
}
