import {
  type ComponentType,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import Animated, {
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { OverlayWindow, type OverlayWindowProps } from "./overlay-window";
import { useTheme } from "./theme";
import { windowName } from "./window-name";

type SheetState = "hidden" | "partiallyExpanded" | "expanded";

export interface ModalBottomSheetHandle {
  expand(): Promise<void>;
  partialExpand(): Promise<void>;
  /** Resolves once the sheet is out of sight; the caller then takes it away. */
  hide(): Promise<void>;
}

export interface ModalBottomSheetProps {
  ref?: Ref<ModalBottomSheetHandle>;
  /** The user has closed the sheet, which is out of sight by then. If it stays mounted, it comes back. */
  onDismissRequest: () => void;
  onStateChange?: (state: SheetState) => void;
  /** A handle of the caller's own takes the place of the usual one. */
  dragHandle?: boolean | ReactNode;
  gesturesEnabled?: boolean;
  /** Opens the sheet in full, where a tall one would first stand at half the screen. */
  skipPartiallyExpanded?: boolean;
  dismissOnBackPress?: boolean;
  dismissOnOutsidePress?: boolean;
  containerColor?: string;
  scrimColor?: string;
  topCornerRadius?: number;
  /** Without it the sheet is as high as its content. */
  contentHeight?: number;
  /** A partially expanded sheet shows this much on low screens too, where half of them is less. */
  minPartialHeight?: number;
  /** Is set to the height that the sheet covers, at each frame. */
  coveredHeight?: SharedValue<number>;
  /** Where the sheet stands, instead of a window over the whole app. */
  window?: ComponentType<OverlayWindowProps>;
  testID?: string;
  /** What the sheet is about, for screen readers. */
  accessibilityLabel?: string;
  children?: ReactNode;
}

const ENTER = { duration: 350, easing: Easing.bezier(0.05, 0.7, 0.1, 1) };
const EXIT = { duration: 200, easing: Easing.bezier(0.3, 0, 0.8, 0.15) };
const SCRIM_OPACITY = 0.32;
/** How far a flick carries the sheet on, in seconds of its speed. */
const FLICK_SECONDS = 0.15;
const STAY_CHECK_MS = 250;

/** Mounted, it is shown. */
export function ModalBottomSheet({
  ref,
  onDismissRequest,
  onStateChange,
  dragHandle = true,
  gesturesEnabled = true,
  skipPartiallyExpanded = false,
  dismissOnBackPress = true,
  dismissOnOutsidePress = true,
  containerColor,
  scrimColor = "#000000",
  topCornerRadius = 28,
  contentHeight,
  minPartialHeight = 0,
  coveredHeight,
  window: Window = OverlayWindow,
  testID,
  accessibilityLabel,
  children,
}: ModalBottomSheetProps) {
  const { colors } = useTheme().tokens;
  const { height: windowHeight } = useWindowSize();
  const { top: topInset } = useInsets();
  const [sheetHeight, setSheetHeight] = useState(0);
  const settled = useRef<SheetState>("hidden");
  /** Where the sheet is on its way to, or will be once its height is known. */
  const target = useRef<SheetState>("partiallyExpanded");
  const stayCheck = useRef<ReturnType<typeof setTimeout>>(undefined);

  const halfway = Math.max(0, sheetHeight - Math.max(windowHeight / 2, minPartialHeight));
  const hasHalfway = !skipPartiallyExpanded && halfway > 0;
  /** How far below its full height the sheet stands. */
  const offsetOf = (state: SheetState) =>
    state === "hidden" ? sheetHeight : state === "partiallyExpanded" && hasHalfway ? halfway : 0;

  const offset = useSharedValue(windowHeight);
  const dragStart = useSharedValue(0);
  useAnimatedReaction(
    () => Math.max(0, sheetHeight - offset.get()),
    (height) => coveredHeight?.set(height),
  );
  useEffect(() => () => coveredHeight?.set(0), [coveredHeight]);

  const settle = (wanted: SheetState) => {
    const state = sheetHeight > 0 && wanted === "partiallyExpanded" && !hasHalfway ? "expanded" : wanted;
    target.current = state;
    if (sheetHeight === 0) return Promise.resolve();
    return new Promise<void>((resolve) => {
      const finish = (arrived: boolean) => {
        if (arrived && settled.current !== state) {
          settled.current = state;
          onStateChange?.(state);
        }
        resolve();
      };
      offset.set(
        withTiming(offsetOf(state), state === "hidden" ? EXIT : ENTER, (finished) => {
          scheduleOnRN(finish, finished === true);
        }),
      );
    });
  };

  const dismiss = async () => {
    const before = target.current;
    // A second press of the back key, while the sheet closes, must not close the screen below as well.
    if (before === "hidden") return;
    await settle("hidden");
    onDismissRequest();
    stayCheck.current = setTimeout(() => settle(before), STAY_CHECK_MS);
  };
  useEffect(() => () => clearTimeout(stayCheck.current), []);

  useImperativeHandle(ref, () => ({
    expand: () => settle("expanded"),
    partialExpand: () => settle("partiallyExpanded"),
    hide: () => settle("hidden"),
  }));

  const wasMeasured = useRef(false);
  const onMeasured = useRef(settle);
  useEffect(() => {
    onMeasured.current = settle;
  });
  useEffect(() => {
    if (sheetHeight === 0) return;
    if (!wasMeasured.current) {
      wasMeasured.current = true;
      offset.set(sheetHeight);
    }
    void onMeasured.current(target.current);
  }, [sheetHeight, offset]);

  const release = (projected: number) => {
    const stops: SheetState[] = hasHalfway
      ? ["expanded", "partiallyExpanded", "hidden"]
      : ["expanded", "hidden"];
    const distance = (state: SheetState) => Math.abs(offsetOf(state) - projected);
    const nearest = stops.reduce((best, stop) => (distance(stop) < distance(best) ? stop : best));
    void (nearest === "hidden" ? dismiss() : settle(nearest));
  };

  const pan = Gesture.Pan()
    .enabled(gesturesEnabled)
    .activeOffsetY([-8, 8])
    .failOffsetX([-24, 24])
    .onStart(() => {
      dragStart.set(offset.get());
    })
    .onUpdate(({ translationY }) => {
      offset.set(Math.max(0, dragStart.get() + translationY));
    })
    .onEnd(({ velocityY }) => {
      scheduleOnRN(release, offset.get() + velocityY * FLICK_SECONDS);
    });

  const sheetStyle = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  const scrimStyle = useAnimatedStyle(() => ({
    opacity: interpolate(
      offset.get(),
      [halfway, Math.max(sheetHeight, halfway + 1)],
      [SCRIM_OPACITY, 0],
      "clamp",
    ),
  }));

  return (
    <Window
      onBackPress={() => {
        if (dismissOnBackPress) void dismiss();
      }}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: scrimColor }, scrimStyle]}>
        <Pressable
          accessible={false}
          tabIndex={-1}
          style={StyleSheet.absoluteFill}
          onPress={() => {
            // A press before the sheet has come up belongs to the one that opened it.
            if (dismissOnOutsidePress && settled.current !== "hidden") void dismiss();
          }}
        />
      </Animated.View>
      <GestureDetector gesture={pan}>
        <Animated.View
          role="dialog"
          {...windowName(accessibilityLabel)}
          testID={testID}
          onLayout={({ nativeEvent }) => setSheetHeight(nativeEvent.layout.height)}
          style={[
            {
              position: "absolute",
              left: 0,
              right: 0,
              bottom: 0,
              maxHeight: windowHeight - topInset,
              overflow: "hidden",
              borderTopLeftRadius: topCornerRadius,
              borderTopRightRadius: topCornerRadius,
              backgroundColor: containerColor ?? colors.miscellaneous.sheet.background.base,
            },
            sheetStyle,
          ]}
        >
          {dragHandle === true ? (
            <View className="items-center py-4">
              <View className="h-1 w-8 rounded-full bg-border-neutral-stronger" />
            </View>
          ) : (
            dragHandle
          )}
          <View
            style={contentHeight === undefined ? { flexShrink: 1 } : { height: contentHeight, flexShrink: 1 }}
          >
            {children}
          </View>
        </Animated.View>
      </GestureDetector>
    </Window>
  );
}
