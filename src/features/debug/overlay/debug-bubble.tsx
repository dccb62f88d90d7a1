/*
 * Draws the round debug button and handles its three gestures: a tap toggles the debug sheet, a
 * hold hides the bubble, a drag moves it. Its place lives in shared values, so that a drag runs on
 * the UI thread without React rendering; the store gets just the final place. A badge counts the
 * active overrides of all panels.
 */
import { useEffect } from "react";
import { View } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import Animated, { interpolate, useAnimatedStyle, useSharedValue, withSpring } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { toast } from "#/src/design-system/toast";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { countActiveOverrides } from "../count-active-overrides";
import { usePanels } from "../use-panels";
import { getBubbleBounds, getPlaceInCall, getRestingPlace, getSnapPlace } from "./bubble-place";

const SNAP_SPRING = { damping: 20, stiffness: 180, mass: 0.8 };
const SCALE_SPRING = { damping: 15, stiffness: 200 };
const LONG_PRESS_MS = 500;
/**
 * The badge shows one character: 9 appears as "9", 10 as "+".
 */
const MAX_COUNT = 9;

const handleTogglePanel = () => debugActions.setPanelOpen(!useDebugStore.getState().panelOpen);

function handleHideBubble() {
  debugActions.setBubbleHidden(true);
  toast.info("Debug bubble hidden. Restore from Settings.");
}

function useActiveOverrides(): number {
  const overrides = useDebugStore((state) => state.overrides);
  return usePanels().reduce((sum, panel) => sum + countActiveOverrides(panel, overrides[panel.id]), 0);
}

/** Opens the debug sheet; dragged aside where it is in the way. A call has a place of its own for it. */
export function DebugBubble({ isInCall }: { isInCall: boolean }) {
  const bounds = getBubbleBounds({ ...useWindowSize(), insets: useInsets() });
  const stored = useDebugStore((state) => state.bubblePosition);
  const count = useActiveOverrides();
  const resting = isInCall ? getPlaceInCall(bounds) : getRestingPlace(stored, bounds);
  // The initial value counts at mount alone; later changes of the resting place come in through
  // the effect below.
  const x = useSharedValue(resting.x);
  const y = useSharedValue(resting.y);
  const startX = useSharedValue(0);
  const startY = useSharedValue(0);
  const dragProgress = useSharedValue(0);

  // Once the bubble has a stored place, the effect leaves it alone: writing there would cut short
  // the spring that a drag has just started towards that same place.
  const isPlaced = !isInCall && stored.x >= 0;
  useEffect(() => {
    if (isPlaced) return;
    x.set(resting.x);
    y.set(resting.y);
  }, [isPlaced, resting.x, resting.y, x, y]);

  const drag = Gesture.Pan()
    .onStart(() => {
      // The translation counts from the start of the drag, so it is added to the place noted here:
      // 12 + 100 = 112. Added to the running x, it would pile up.
      startX.set(x.get());
      startY.set(y.get());
      dragProgress.set(withSpring(1, SCALE_SPRING));
    })
    .onUpdate(({ translationX, translationY }) => {
      x.set(startX.get() + translationX);
      y.set(startY.get() + translationY);
    })
    .onEnd(() => {
      dragProgress.set(withSpring(0, SCALE_SPRING));
      // At a width of 393 and a size of 48, a bubble let go at x 180 has its centre at 204, past
      // the middle at 196.5, and goes to 333; from 170 it goes to 12.
      const snap = getSnapPlace({ x: x.get(), y: y.get() }, bounds);
      x.set(withSpring(snap.x, SNAP_SPRING));
      y.set(withSpring(snap.y, SNAP_SPRING));
      // In a call the place isn't saved, so the one chosen outside calls is kept. Gesture
      // callbacks run on the UI thread, hence the hop to the RN thread for the store.
      if (!isInCall) scheduleOnRN(debugActions.setBubblePosition, snap);
    });
  const longPress = Gesture.LongPress()
    .minDuration(LONG_PRESS_MS)
    .onStart(() => scheduleOnRN(handleHideBubble));
  const tap = Gesture.Tap().onEnd(() => scheduleOnRN(handleTogglePanel));

  const style = useAnimatedStyle(() => ({
    left: x.get(),
    top: y.get(),
    opacity: interpolate(dragProgress.get(), [0, 1], [1, 0.85]),
    transform: [{ scale: interpolate(dragProgress.get(), [0, 1], [1, 0.9]) }],
  }));

  // The drag competes with the two presses, and the first to activate cancels the other side. The
  // tap waits until the long press has failed, so a hold of 500 ms hides the bubble without also
  // toggling the sheet.
  return (
    <GestureDetector gesture={Gesture.Race(drag, Gesture.Exclusive(longPress, tap))}>
      <Animated.View
        testID="debug-bubble"
        className="absolute items-center justify-center rounded-full shadow-lg"
        style={[{ width: bounds.size, height: bounds.size }, style]}
      >
        <View className="absolute inset-0 rounded-full bg-neutral-strong opacity-80" />
        <MavuIcon name="mavu-logo" size={bounds.logoSize} className="text-icon-secondary-strong" />
        {count > 0 ? (
          <View className="absolute -right-1 -top-1 size-5 items-center justify-center rounded-full bg-danger-strong-enabled">
            <Text variant="caption2High" allowFontScaling={false} className="text-ondanger-strong">
              {count > MAX_COUNT ? "+" : String(count)}
            </Text>
          </View>
        ) : null}
      </Animated.View>
    </GestureDetector>
  );
}
