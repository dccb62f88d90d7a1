import { useLingui } from "@lingui/react/macro";
import { useEffect } from "react";
import { Pressable } from "react-native";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import type { PresentationState } from "./use-live-transcribe-overlay-visibility";

const ENTER = { duration: 180, easing: Easing.out(Easing.cubic) };
const EXIT = { duration: 120, easing: Easing.in(Easing.cubic) };
const RISE_PX = 8;
const RIPPLE = { foreground: true, color: "rgba(0, 0, 0, 0.08)" };

interface LiveTranscribeButtonProps {
  variant: "full" | "icon";
  label: string;
  presentationState?: PresentationState;
  /** Without it the button is a picture of itself. */
  onPress?: () => void;
}

export function LiveTranscribeButton({
  variant,
  label,
  presentationState = "presented",
  onPress,
}: LiveTranscribeButtonProps) {
  const { t } = useLingui();
  const isPresented = presentationState === "presented";
  const progress = useSharedValue(isPresented ? 1 : 0);
  useEffect(() => {
    progress.set(withTiming(isPresented ? 1 : 0, isPresented ? ENTER : EXIT));
  }, [progress, isPresented]);
  const style = useAnimatedStyle(() => {
    const value = progress.get();
    return {
      opacity: value,
      transform: [{ translateY: (1 - value) * RISE_PX }, { scale: 0.94 + 0.06 * value }],
    };
  });
  const isFull = variant === "full";
  return (
    <Animated.View style={style}>
      <Pressable
        role="button"
        aria-label={label}
        accessibilityHint={t`Open Live Transcribe`}
        onPress={onPress}
        disabled={!onPress}
        android_ripple={RIPPLE}
        className={cn(
          "items-center justify-center overflow-hidden rounded-full bg-neutral-strong shadow-lg active:bg-neutral-weaker",
          isFull ? "min-h-12 flex-row gap-1 py-3 pl-3 pr-4" : "size-14",
        )}
      >
        <MavuIcon name="lt-mic" size={isFull ? 24 : 32} className="text-icon-secondary-strong" />
        {isFull ? (
          <Text variant="ppmoriSubheadingHigh" maxFontSize={20} className="text-neutral-strongest">
            {label}
          </Text>
        ) : null}
      </Pressable>
    </Animated.View>
  );
}
