/*
 * Draws collapsible items of which at most one is open. The root keeps the open item's value in
 * state and passes it down with a toggle through one context; each item adds its own value and
 * variant through a second. Triggers, icons and contents read both through useItem, so they belong
 * inside an item. A press on a trigger changes the root's state, and the parts then redraw from
 * the new open value.
 */
import { createContext, type ReactNode, use, useState } from "react";
import { Pressable, View } from "react-native";
import Animated, { FadeIn, useAnimatedStyle, withTiming } from "react-native-reanimated";
import { cn } from "./cn";
import { Icon, type MavuIconName } from "./icon";
import { Text, TextClassContext } from "./text";
import { useTheme } from "./theme";

interface AccordionState {
  /** A list's items share one card; otherwise each item is a card of its own. */
  isList: boolean;
  openValue: string | undefined;
  toggle(value: string): void;
}

/**
 * Without a root above it an item counts as closed, and a press on it does nothing.
 */
const AccordionContext = createContext<AccordionState>({
  isList: false,
  openValue: undefined,
  toggle: () => {},
});

type ItemVariant = "neutral" | "error" | "brand";

const ItemContext = createContext<{ value: string; variant: ItemVariant }>({ value: "", variant: "neutral" });

/**
 * An item is open when its value equals the root's open value, so values must be unique within a
 * root: two equal ones would open and close together.
 */
function useItem() {
  const { openValue, toggle } = use(AccordionContext);
  const { value, variant } = use(ItemContext);
  return { variant, isOpen: openValue === value, toggle: () => toggle(value) };
}

const ITEM_BACKGROUNDS: Record<ItemVariant, string> = {
  neutral: "bg-neutral-strong",
  error: "bg-danger-weaker-enabled dark:bg-neutral-weak",
  brand: "bg-brand-weakest-enabled dark:bg-neutral-weak",
};

const ICON_COLORS: Record<ItemVariant, string> = {
  neutral: "text-icon-neutral-strong",
  error: "text-icon-danger-strongest",
  brand: "text-icon-brand-strongest",
};

interface AccordionProps {
  /** At most one item is open. */
  type?: "single";
  /** The item that is open at first. */
  defaultValue?: string;
  variant?: "cards" | "list";
  className?: string;
  testID?: string;
  children?: ReactNode;
}

function AccordionRoot({ defaultValue, variant = "cards", className, testID, children }: AccordionProps) {
  // The default counts only at the first render; changing the prop later opens nothing.
  const [openValue, setOpenValue] = useState(defaultValue);
  const isList = variant === "list";
  // With "hours" open, a press on "links" gives "links"; a second press on "links" gives
  // undefined, which leaves all closed.
  const toggle = (value: string) => setOpenValue((open) => (open === value ? undefined : value));
  return (
    <AccordionContext value={{ isList, openValue, toggle }}>
      <View
        testID={testID}
        className={cn(isList ? "overflow-hidden rounded-3xl bg-neutral-strong" : "gap-3", className)}
      >
        {children}
      </View>
    </AccordionContext>
  );
}

interface ItemProps {
  value: string;
  /**
   * Set by the caller, since an item doesn't know its neighbours: the first gets extra space
   * above, the last below.
   */
  listPosition?: "first" | "middle" | "last";
  variant?: ItemVariant;
  children?: ReactNode;
}

function Item({ value, listPosition, variant = "neutral", children }: ItemProps) {
  // In a list the root draws the rounded card and clips the items, so an item rounds its own
  // corners only outside a list.
  const { isList } = use(AccordionContext);
  return (
    <ItemContext value={{ value, variant }}>
      <TextClassContext value="text-neutral-strongest">
        <View
          className={cn(
            ITEM_BACKGROUNDS[variant],
            !isList && "overflow-hidden rounded-3xl",
            listPosition === "first" && "pt-1",
            listPosition === "last" && "pb-1",
          )}
        >
          {children}
        </View>
      </TextClassContext>
    </ItemContext>
  );
}

function Trigger({ testID, children }: { testID?: string; children?: ReactNode }) {
  const { isOpen, toggle, variant } = useItem();
  const { duration, easing } = useTheme().tokens.motion;
  const turn = { duration: duration.fast, easing: easing.standard };
  // withTiming runs inside the style, so a change of isOpen turns the chevron from its present
  // angle instead of making it jump.
  const chevronStyle = useAnimatedStyle(
    () => ({ transform: [{ rotate: withTiming(isOpen ? "180deg" : "0deg", turn) }] }),
    [isOpen, turn],
  );
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      testID={testID}
      onPress={toggle}
      className="min-h-14 flex-row items-center gap-3 px-4 py-3 active:opacity-70"
    >
      {children}
      <Animated.View style={chevronStyle}>
        <Icon name="chevron-down" className={cn("size-5", ICON_COLORS[variant])} />
      </Animated.View>
    </Pressable>
  );
}

/**
 * Growing from a basis of 0 gives the title the width that is left, so a long one wraps and
 * doesn't push the chevron out.
 */
const Title = ({ children }: { children?: ReactNode }) => (
  <Text variant="ppmoriBody2High" className="grow basis-0">
    {children}
  </Text>
);

const AccordionIcon = ({ name }: { name: MavuIconName }) => (
  <Icon name={name} className={cn("size-6", ICON_COLORS[useItem().variant])} />
);

function Content({ className, children }: { className?: string; children?: ReactNode }) {
  const { isOpen } = useItem();
  const { duration } = useTheme().tokens.motion;
  // Closed content is unmounted: its children lose their state, and the fade-in plays again at the
  // next opening. Closing has no animation.
  if (!isOpen) return null;
  return (
    <Animated.View entering={FadeIn.duration(duration.normal)}>
      <View className={cn("gap-3 px-4 pb-4", className)}>{children}</View>
    </Animated.View>
  );
}

const Divider = () => <View className="mx-4 h-px bg-border-neutral-weaker" />;

export const Accordion = Object.assign(AccordionRoot, {
  Item,
  Trigger,
  Title,
  Icon: AccordionIcon,
  Content,
  Divider,
});
