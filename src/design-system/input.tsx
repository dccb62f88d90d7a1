import { t } from "@lingui/core/macro";
import { type ComponentProps, createContext, type ReactNode, type Ref, use, useState } from "react";
import {
  type BlurEvent,
  type FocusEvent,
  Pressable,
  type StyleProp,
  TextInput,
  type TextStyle,
  View,
  type ViewStyle,
} from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { useFontScale } from "#/src/platform/window";
import { cn } from "./cn";
import { MavuIcon } from "./icon";
import { resolveFontMultiplier, Text } from "./text";
import { useScaledTextStyle } from "./text-scale";
import { useTheme } from "./theme";
import type { TypographyVariant } from "./tokens/typography";

export type InputState = "default" | "focused" | "error";
type InputSize = "default" | "onboarding" | "compact";

const MIN_HEIGHTS: Record<InputSize, number> = { default: 56, onboarding: 57, compact: 52 };

const TYPOGRAPHY = {
  body1: "body1Normal",
  body1Italic: "body1Italic",
  body1High: "body1High",
  body2: "body2Normal",
  ppmoriBody1: "ppmoriBody1Normal",
  title3: "title3Normal",
} as const satisfies Record<string, TypographyVariant>;

const EASE_OUT_CUBIC = cubicBezier(1 / 3, 1, 2 / 3, 1);

interface InputContextValue {
  disabled: boolean;
  minHeight: number;
  setFocused?: (focused: boolean) => void;
}

const InputContext = createContext<InputContextValue>({ disabled: false, minHeight: MIN_HEIGHTS.default });

export interface InputProps {
  /** If unset, the field shows its error, else its focus. */
  state?: InputState;
  size?: InputSize;
  radius?: "xl" | "2xl";
  borderTone?: "transparent" | "neutral";
  focusBorderTone?: "brand" | "secondary";
  disabled?: boolean;
  error?: string;
  children?: ReactNode;
  className?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

function InputRoot({
  state,
  size = "default",
  radius = "2xl",
  borderTone = "transparent",
  focusBorderTone = "brand",
  disabled = false,
  error,
  children,
  className,
  style,
  testID,
}: InputProps) {
  const [focused, setFocused] = useState(false);
  const { border } = useTheme().tokens.colors;
  const shownState = state ?? (error ? "error" : focused ? "focused" : "default");
  const borderColor = {
    default: borderTone === "neutral" ? border.neutral.weak : "transparent",
    focused: focusBorderTone === "secondary" ? border.secondary.strong : border.brand.strong,
    error: border.danger.strong.enabled,
  }[shownState];
  const minHeight = MIN_HEIGHTS[size];

  return (
    <InputContext value={{ disabled, minHeight, setFocused }}>
      <View className="gap-2">
        <Animated.View
          testID={testID}
          className={cn(
            "flex-row items-center overflow-hidden border bg-transparent-fills-thick",
            radius === "xl" ? "rounded-xl" : "rounded-2xl",
            disabled && "opacity-40",
            className,
          )}
          style={[
            {
              minHeight,
              borderColor,
              transitionProperty: "borderColor",
              transitionDuration: 140,
              transitionTimingFunction: EASE_OUT_CUBIC,
            },
            style,
          ]}
        >
          {children}
        </Animated.View>
        {error ? (
          <Text
            variant="footnoteHigh"
            accessibilityRole="alert"
            accessibilityLiveRegion="assertive"
            className="px-4 text-danger-stronger"
          >
            {error}
          </Text>
        ) : null}
      </View>
    </InputContext>
  );
}

export interface InputTextProps extends Omit<ComponentProps<typeof TextInput>, "maxFontSizeMultiplier"> {
  ref?: Ref<TextInput>;
  clearable?: boolean;
  clearAccessibilityLabel?: string;
  textVariant?: keyof typeof TYPOGRAPHY;
  maxFontSize?: number;
  /** 0 takes the limit away. */
  maxFontSizeMultiplier?: number;
  maxLineHeight?: number;
  /** Sizes the font here instead of in the native field, for callers that measure by the line height. */
  manualFontScaling?: boolean;
}

interface FieldTextOptions
  extends Pick<
    InputTextProps,
    "maxFontSize" | "maxFontSizeMultiplier" | "maxLineHeight" | "manualFontScaling" | "allowFontScaling"
  > {
  variant: TypographyVariant;
}

function useFieldText({ variant, ...options }: FieldTextOptions) {
  const { fontFamily, fontSize, lineHeight, weight, letterSpacing, maxScale } =
    useTheme().tokens.typography[variant];
  const fontScale = useFontScale();
  const cap = resolveFontMultiplier(options.maxFontSizeMultiplier, options.maxFontSize, {
    multiplier: maxScale,
    baseFontSize: fontSize,
  });
  const scale = Math.min(fontScale, cap ?? fontScale);
  const scaledSize = fontSize * scale;
  const scaledLineHeight = lineHeight * scale;
  const manual = options.manualFontScaling ?? false;
  const sizeStyle = useScaledTextStyle(
    { fontSize: manual ? scaledSize : fontSize },
    cap,
    !manual && options.allowFontScaling !== false,
  );
  return {
    allowFontScaling: manual ? false : options.allowFontScaling,
    maxFontSizeMultiplier: manual ? 1 : cap,
    style: [
      { fontFamily, fontWeight: weight, letterSpacing },
      sizeStyle,
      {
        lineHeight:
          options.maxLineHeight === undefined
            ? scaledLineHeight
            : Math.max(scaledSize, Math.min(scaledLineHeight, options.maxLineHeight)),
      },
    ] satisfies StyleProp<TextStyle>,
  };
}

const SINGLE_LINE: TextStyle = { includeFontPadding: false, textAlignVertical: "center" };

function InputText({
  value,
  onChangeText,
  placeholderTextColor,
  clearable = false,
  clearAccessibilityLabel,
  textVariant = "body1",
  readOnly = false,
  maxFontSize,
  maxFontSizeMultiplier,
  maxLineHeight,
  manualFontScaling,
  allowFontScaling,
  multiline = false,
  textAlignVertical,
  onFocus,
  onBlur,
  className,
  style,
  ...props
}: InputTextProps) {
  const { disabled, minHeight, setFocused } = use(InputContext);
  const { text } = useTheme().tokens.colors;
  const { style: textStyle, ...scaling } = useFieldText({
    variant: TYPOGRAPHY[textVariant],
    maxFontSize,
    maxFontSizeMultiplier,
    maxLineHeight,
    manualFontScaling,
    allowFontScaling,
  });

  return (
    <>
      <TextInput
        value={value}
        onChangeText={onChangeText}
        editable={!disabled && !readOnly}
        onFocus={(event: FocusEvent) => {
          setFocused?.(true);
          onFocus?.(event);
        }}
        onBlur={(event: BlurEvent) => {
          setFocused?.(false);
          onBlur?.(event);
        }}
        multiline={multiline}
        textAlignVertical={textAlignVertical}
        underlineColorAndroid="transparent"
        // The browser's field knows `submitBehavior` only by this older name.
        blurOnSubmit={props.submitBehavior && props.submitBehavior === "blurAndSubmit"}
        placeholderTextColor={placeholderTextColor ?? text.neutral.weak}
        {...scaling}
        className={cn("min-w-0 flex-1 bg-transparent px-4 web:resize-none web:outline-none", className)}
        style={[
          { color: disabled ? text.neutral.weak : text.neutral.strongest, paddingTop: 0, paddingBottom: 0 },
          textStyle,
          { minHeight },
          !multiline && textAlignVertical === undefined && SINGLE_LINE,
          style,
        ]}
        {...props}
      />
      {clearable && value && !disabled ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={clearAccessibilityLabel ?? t`Clear`}
          hitSlop={8}
          onPress={() => onChangeText?.("")}
          // As high as one line of the field, beside the last one of several.
          className="mr-2 w-10 items-center justify-center active:opacity-60"
          style={{ height: minHeight }}
        >
          <MavuIcon name="clear-circle" size={20} className="text-icon-neutral-stronger" />
        </Pressable>
      ) : null}
    </>
  );
}

InputRoot.displayName = "Input";
InputText.displayName = "Input.Text";

/** The app's text field: a bordered box, and in it the field with whatever stands beside it. */
export const Input = Object.assign(InputRoot, { Text: InputText });
