import {
  Children,
  type ComponentProps,
  createContext,
  isValidElement,
  type ReactNode,
  use,
  useEffect,
  useState,
} from "react";
import { type StyleProp, type TextStyle, View, type ViewStyle } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { cn } from "./cn";
import { Pressable } from "./pressable";
import { Radio as RadioMark } from "./radio";
import { Text as AppText, type TextProps } from "./text";
import { useTheme } from "./theme";

type CardSize = "default" | "compact";

interface SelectionCardContextValue {
  visuallySelected: boolean;
  disabled: boolean;
  size: CardSize;
  hasSubtitle: boolean;
}

const SelectionCardContext = createContext<SelectionCardContextValue | null>(null);

function useSelectionCard(): SelectionCardContextValue {
  const card = use(SelectionCardContext);
  if (!card) throw new ProviderMissingError("SelectionCard");
  return card;
}

interface CardLook {
  selected?: boolean;
  pressed?: boolean;
  size?: CardSize;
  disabled?: boolean;
}

const CARD_SIZES: Record<CardSize, string> = {
  default: "min-h-[120px] rounded-[20px] p-6",
  compact: "min-h-[78px] rounded-2xl p-4",
};

/** The thicker border takes its room from the padding, so that nothing moves. */
const SELECTED_PADDINGS: Record<CardSize, string> = { default: "p-[23px]", compact: "p-[15px]" };

export function cardStyles({ selected = false, pressed = false, size = "default" }: CardLook = {}): string {
  return cn(
    "w-full flex-row items-center gap-3",
    selected
      ? "border-2 border-secondary-strong bg-beige-weakest"
      : "border border-neutral-weak bg-beige-weaker",
    CARD_SIZES[size],
    selected && SELECTED_PADDINGS[size],
    selected && pressed && "bg-transparent-fills-thin",
  );
}

const textStyles = ({ size = "default" }: { size?: CardSize } = {}): string =>
  cn("min-w-0 flex-1", size === "compact" ? "gap-1" : "gap-2");

/** Only subtitles handed down as children count, wherever they stand among them. */
function containsSubtitle(children: ReactNode): boolean {
  return Children.toArray(children).some((child) => {
    if (!isValidElement<{ children?: ReactNode }>(child)) return false;
    if (typeof child.type === "function" && "displayName" in child.type) {
      if (child.type.displayName === Subtitle.displayName) return true;
    }
    return containsSubtitle(child.props.children);
  });
}

const DISABLED_OPACITY = 0.4;
const FADE_MS = 160;

interface SelectionCardProps {
  selected?: boolean;
  disabled?: boolean;
  size?: CardSize;
  onPressStart?: () => void;
  onSelect?: () => void;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  containerClassName?: string;
  className?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

function SelectionCardRoot({
  selected = false,
  disabled = false,
  size = "default",
  onPressStart,
  onSelect,
  accessibilityLabel,
  accessibilityHint,
  containerClassName,
  className,
  style,
  testID,
  children,
}: SelectionCardProps) {
  const [pressed, setPressed] = useState(false);
  const { easing } = useTheme().tokens.motion;
  const disabledOpacity = useSharedValue(disabled ? DISABLED_OPACITY : 1);
  useEffect(() => {
    disabledOpacity.set(
      withTiming(disabled ? DISABLED_OPACITY : 1, { duration: FADE_MS, easing: easing.standard }),
    );
  }, [disabled, disabledOpacity, easing]);
  const fade = useAnimatedStyle(() => ({ opacity: disabledOpacity.get() }));

  return (
    <Animated.View className={containerClassName} style={fade}>
      <SelectionCardContext
        value={{ visuallySelected: selected, disabled, size, hasSubtitle: containsSubtitle(children) }}
      >
        <Pressable
          role="radio"
          aria-checked={selected}
          aria-disabled={disabled}
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          testID={testID}
          disabled={disabled}
          onPress={() => {
            onPressStart?.();
            onSelect?.();
          }}
          onPressIn={() => setPressed(true)}
          onPressOut={() => setPressed(false)}
          className={cn("w-full", cardStyles({ selected, pressed, size, disabled }), className)}
          style={style}
        >
          {children}
        </Pressable>
      </SelectionCardContext>
    </Animated.View>
  );
}

interface BoxProps {
  children?: ReactNode;
  className?: string;
  testID?: string;
}

function Header({ children, className, testID }: BoxProps) {
  useSelectionCard();
  return (
    <View testID={testID} className={cn("w-full flex-row items-center gap-3", className)}>
      {children}
    </View>
  );
}

function TextColumn({ children, className, testID }: BoxProps) {
  const { size } = useSelectionCard();
  return (
    <View testID={testID} className={cn(textStyles({ size }), className)}>
      {children}
    </View>
  );
}

type CardTextProps = Pick<
  TextProps,
  | "children"
  | "variant"
  | "allowFontScaling"
  | "textBreakStrategy"
  | "maxFontSize"
  | "adjustsFontSizeToFit"
  | "minimumFontScale"
  | "numberOfLines"
  | "style"
  | "className"
>;

const TITLE_LINE: TextStyle = { lineHeight: 22 };
/** The display face sits high in its line: a title on its own is moved to the optical centre. */
const LONE_TITLE: TextStyle = { includeFontPadding: false, transform: [{ translateY: 1 }] };

function Title({ variant, className, style, ...props }: CardTextProps) {
  const { size, hasSubtitle } = useSelectionCard();
  const compactVariant = hasSubtitle ? "ppmoriBody2High" : "ppmoriBody2Normal";
  const shownVariant = variant ?? (size === "compact" ? compactVariant : "ppmoriBody1Normal");
  const isNudged =
    !hasSubtitle && (shownVariant === "ppmoriBody1Normal" || shownVariant === "ppmoriBody2Normal");
  return (
    <AppText
      {...props}
      variant={shownVariant}
      className={cn("text-neutral-strongest", className)}
      style={[shownVariant === "ppmoriBody1Normal" && TITLE_LINE, isNudged && LONE_TITLE, style]}
    />
  );
}

function Subtitle({ variant = "ppmoriBody2Normal", className, ...props }: CardTextProps) {
  const { size } = useSelectionCard();
  if (size === "compact") return null;
  return <AppText {...props} variant={variant} className={cn("text-neutral-weak", className)} />;
}

function Body({ children, className, testID }: BoxProps) {
  useSelectionCard();
  return (
    <View testID={testID} className={cn("mt-3", className)}>
      {children}
    </View>
  );
}

function Radio({ className, testID }: Pick<ComponentProps<typeof RadioMark>, "className" | "testID">) {
  const { visuallySelected, disabled } = useSelectionCard();
  return (
    <RadioMark
      decorative
      selected={visuallySelected}
      disabled={disabled}
      className={className}
      testID={testID}
    />
  );
}

SelectionCardRoot.displayName = "SelectionCard";
Header.displayName = "SelectionCard.Header";
TextColumn.displayName = "SelectionCard.Text";
Title.displayName = "SelectionCard.Title";
Subtitle.displayName = "SelectionCard.Subtitle";
Body.displayName = "SelectionCard.Body";
Radio.displayName = "SelectionCard.Radio";

/** A large card that stands for one option of a single choice. */
export const SelectionCard = Object.assign(SelectionCardRoot, {
  Header,
  Text: TextColumn,
  Title,
  Subtitle,
  Body,
  Radio,
});
