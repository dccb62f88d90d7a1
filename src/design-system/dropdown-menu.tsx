/*
 * Draws a menu in an overlay window next to an anchor. `DropdownMenu` wraps the anchor, measures
 * it in the window when `expanded` turns true, and hands the rectangle to `AnchoredMenu`, which
 * can also be used directly. `AnchoredMenu` then measures itself, and from both sizes works out a
 * place that stays on the screen. Whether the menu is open belongs to the caller: presses outside
 * and the back key only call `onDismissRequest`.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { type LayoutRectangle, Pressable, StyleSheet, View } from "react-native";
import Animated from "react-native-reanimated";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { Icon, type MavuIconName } from "./icon";
import { OverlayWindow } from "./overlay-window";
import { Text } from "./text";
import { useTheme } from "./theme";

export interface DropdownMenuItem {
  /**
   * Also serves as the React key of the row, so two items of one menu must not share a text.
   */
  text: string;
  onPress: () => void;
  color?: string;
  /**
   * Only an explicit `false` disables the item; leaving it out keeps it enabled.
   */
  enabled?: boolean;
  icon?: MavuIconName;
  testID?: string;
}

interface DropdownMenuProps {
  expanded: boolean;
  /** A press outside the menu, or the back key. A chosen item closes nothing by itself. */
  onDismissRequest: () => void;
  items: readonly (DropdownMenuItem | "divider")[];
  containerColor?: string;
  /** Moves the menu from its place below the start of the anchor. */
  offset?: { x?: number; y?: number };
  /** The anchor: usually the button that opens the menu. */
  children?: ReactNode;
  testID?: string;
}

/**
 * Least distance between the menu and the window's edges; at the top and bottom it is added to the
 * insets.
 */
const EDGE = 8;

/**
 * If the range is turned around, `least` wins: clamp(50, 8, -20) gives 8. So a menu too wide for
 * the window keeps its left margin.
 */
const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/** The menu alone, for callers that know the place of its anchor. */
export function AnchoredMenu({
  anchor,
  onDismissRequest,
  items,
  containerColor,
  offset,
  testID,
}: Omit<DropdownMenuProps, "expanded" | "children"> & { anchor: LayoutRectangle }) {
  const { background } = useTheme().tokens.colors;
  const window = useWindowSize();
  const { top, bottom } = useInsets();
  // Undefined until the first layout. Until then the sums below count the size as 0, and the menu
  // stays invisible so that this provisional place is not seen.
  const [size, setSize] = useState<{ width: number; height: number }>();

  // With a window 800 high, a bottom inset of 34 and a menu 200 high, `lowest` is 800 - 34 - 8 -
  // 200 = 558. An anchor at y 600 with height 40 gives `below` 640, which is too low, so the menu
  // goes to 600 - 200 = 400. The vertical offset counts only for the place below.
  const below = anchor.y + anchor.height + (offset?.y ?? 0);
  const lowest = window.height - bottom - EDGE - (size?.height ?? 0);
  // Without room below, the menu stands above its anchor.
  const y = below <= lowest ? below : anchor.y - (size?.height ?? 0);

  return (
    <OverlayWindow onBackPress={onDismissRequest}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        style={StyleSheet.absoluteFill}
        onPress={onDismissRequest}
      />
      <Animated.View
        role="menu"
        testID={testID}
        onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
        className="min-w-28 max-w-70 rounded-xl border border-transparent py-2 shadow-md dark:border-neutral-weaker"
        style={{
          position: "absolute",
          left: clamp(anchor.x + (offset?.x ?? 0), EDGE, window.width - EDGE - (size?.width ?? 0)),
          top: clamp(y, top + EDGE, Math.max(top + EDGE, lowest)),
          backgroundColor: containerColor ?? background.neutral.strong,
          // It opens once it is measured and stands in its place.
          opacity: size ? 1 : 0,
          transform: [{ scale: size ? 1 : 0.8 }],
          transitionProperty: ["opacity", "transform"],
          transitionDuration: 120,
          transitionTimingFunction: "ease-out",
        }}
      >
        {items.map((item, index) =>
          item === "divider" ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: dividers have nothing else to tell them apart
            <View key={index} className="my-2 h-px bg-border-neutral-weaker" />
          ) : (
            <Pressable
              key={item.text}
              role="menuitem"
              testID={item.testID}
              disabled={item.enabled === false}
              onPress={item.onPress}
              className="min-h-12 flex-row items-center gap-3 px-4 py-2 active:bg-neutral-weak disabled:opacity-40"
            >
              {item.icon ? (
                <Icon name={item.icon} color={item.color} className="text-icon-neutral-stronger" />
              ) : null}
              <Text className="text-neutral-strongest" style={item.color ? { color: item.color } : undefined}>
                {item.text}
              </Text>
            </Pressable>
          ),
        )}
      </Animated.View>
    </OverlayWindow>
  );
}

export function DropdownMenu({ expanded, children, ...menu }: DropdownMenuProps) {
  // Measured through the wrapping view, which is marked `collapsable={false}` because Android may
  // otherwise leave out a view that only does layout, and then there would be nothing to measure.
  const trigger = useRef<View>(null);
  const [anchor, setAnchor] = useState<LayoutRectangle>();
  // The anchor is measured when the menu opens, not while it stays open, so a menu does not follow
  // an anchor that moves. Clearing the rectangle on closing keeps the next opening from starting
  // at the old place.
  useEffect(() => {
    if (expanded)
      trigger.current?.measureInWindow((x, y, width, height) => setAnchor({ x, y, width, height }));
    else setAnchor(undefined);
  }, [expanded]);

  return (
    <View ref={trigger} collapsable={false}>
      {children}
      {expanded && anchor ? <AnchoredMenu {...menu} anchor={anchor} /> : null}
    </View>
  );
}
