import { BlurView } from "expo-blur";
import { useEffect } from "react";
import { Modal, Platform, StyleSheet, View } from "react-native";
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useFontScale, useInsets, useReducedMotion, useWindowSize } from "#/src/platform/window";

const CALL_FORWARDING_CALL_OVERLAY_PROFILE = {
  legacyBottomSheet: "legacy-bottom-sheet",
  liquidGlassFloatingPrompt: "liquid-glass-floating-prompt",
} as const;

const FLOATING_PROMPT_VERSION = 26;
const LOWEST_OFFSET = 120;
const ROOM_FOR_TEXT = 220;
const TARGET_GAP = 16;

interface OverlaySurroundings {
  fontScale: number;
  iosMajorVersion: number;
  safeAreaBottom: number;
  safeAreaTop: number;
  windowHeight: number;
}

/** Lets the hand point at the system's question, which stands at the bottom or floats above it. */
export function getCallForwardingCallOverlayLayout({
  fontScale,
  iosMajorVersion,
  safeAreaBottom,
  safeAreaTop,
  windowHeight,
}: OverlaySurroundings) {
  const highest = Math.max(LOWEST_OFFSET, windowHeight - safeAreaTop - ROOM_FOR_TEXT);
  const isFloating = iosMajorVersion >= FLOATING_PROMPT_VERSION;
  const offset = isFloating
    ? windowHeight - safeAreaBottom + 50 * fontScale - 350
    : 82 + 60 * fontScale + safeAreaBottom;
  return {
    profile: isFloating
      ? CALL_FORWARDING_CALL_OVERLAY_PROFILE.liquidGlassFloatingPrompt
      : CALL_FORWARDING_CALL_OVERLAY_PROFILE.legacyBottomSheet,
    containerBottomOffset: Math.min(Math.max(offset, LOWEST_OFFSET), highest),
    targetGap: TARGET_GAP,
  };
}

const BOB = 8;
const BOB_MS = 500;
const BOBS = 4;
const REST_MS = 250;

function useBobbing(visible: boolean) {
  const offset = useSharedValue(0);
  const isStill = useReducedMotion();
  useEffect(() => {
    if (visible && !isStill) {
      const bob = withSequence(withTiming(BOB, { duration: BOB_MS }), withTiming(-BOB, { duration: BOB_MS }));
      offset.set(-BOB);
      offset.set(withSequence(withRepeat(bob, BOBS), withTiming(0, { duration: REST_MS })));
    } else offset.set(0);
    return () => cancelAnimation(offset);
  }, [visible, isStill, offset]);
  return useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
}

export interface CallOverlayProps {
  visible: boolean;
  /** What to do in the system's question. */
  children: string;
  testID?: string;
}

/** Points at the system's question whether to call the carrier's code. */
export function CallForwardingCallOverlay({
  visible,
  children,
  testID = "call-forwarding-call-overlay",
}: CallOverlayProps) {
  const { height: windowHeight } = useWindowSize();
  const { top: safeAreaTop, bottom: safeAreaBottom } = useInsets();
  const { containerBottomOffset, targetGap } = getCallForwardingCallOverlayLayout({
    fontScale: useFontScale(),
    iosMajorVersion: Number.parseInt(String(Platform.Version), 10),
    safeAreaBottom,
    safeAreaTop,
    windowHeight,
  });
  const handStyle = useBobbing(visible);
  return (
    <Modal visible={visible} transparent animationType="fade" statusBarTranslucent testID={testID}>
      <View pointerEvents="box-none" className="flex-1">
        <BlurView intensity={26} tint="dark" style={[StyleSheet.absoluteFill, { pointerEvents: "none" }]} />
        <View className="pointer-events-none absolute inset-0 bg-black/55" />
        <View
          testID={`${testID}-content`}
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          className="absolute inset-x-2 items-center"
          style={{ bottom: containerBottomOffset, gap: targetGap }}
        >
          <Text
            variant="headlineHigh"
            maxFontSize={20}
            testID={`${testID}-text`}
            className="text-center text-white"
          >
            {children}
          </Text>
          <Animated.View testID={`${testID}-hand`} style={handStyle}>
            <MavuIcon
              name="pointing-hand"
              size={40}
              allowFontScaling={false}
              color="#FFFFFF"
              testID={`${testID}-icon`}
            />
          </Animated.View>
        </View>
      </View>
    </Modal>
  );
}
