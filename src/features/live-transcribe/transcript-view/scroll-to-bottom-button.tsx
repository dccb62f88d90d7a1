import { useState } from "react";
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";

const ANIMATION_DURATION = 200;

interface ScrollToBottomButtonProps {
  isAtBottom: SharedValue<boolean>;
  isFlipped?: boolean;
  onPress: () => void;
  scrollToBottomA11yLabel: string;
}

/** Brings a reader who has scrolled back to the newest words. */
export function ScrollToBottomButton({
  isAtBottom,
  isFlipped = false,
  onPress,
  scrollToBottomA11yLabel,
}: ScrollToBottomButtonProps) {
  const [isNeeded, setIsNeeded] = useState(false);
  useAnimatedReaction(
    () => isAtBottom.get(),
    (isThere, wasThere) => {
      if (isThere !== wasThere) scheduleOnRN(setIsNeeded, !isThere);
    },
  );
  const fade = useAnimatedStyle(() => ({
    opacity: withTiming(isAtBottom.get() ? 0 : 1, { duration: ANIMATION_DURATION }),
  }));
  return (
    <Animated.View
      aria-hidden={!isNeeded}
      style={[fade, { pointerEvents: isNeeded ? "auto" : "none" }, isFlipped && ROTATED]}
    >
      <IconButton
        variant="neutral"
        size="md"
        aria-label={scrollToBottomA11yLabel}
        tabIndex={isNeeded ? 0 : -1}
        onPress={onPress}
        className="bg-miscellaneous-sheet-background-base shadow-sm"
      >
        <MavuIcon name="arrow-down" size={20} className="text-icon-neutral-strongest" />
      </IconButton>
    </Animated.View>
  );
}

const ROTATED = { transform: [{ rotate: "180deg" }] };
