/*
 * Renders the update button in a bar pinned to the bottom of the form, which rides on top of the
 * keyboard. Pressing it calls the same submit action as Enter in a field.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import type { EmergencyAddressEditor } from "./use-emergency-address-controller";

/**
 * With the keyboard open, the button ends 24 above it: the padding gives 16 and the lift the other
 * 8. For a keyboard 300 high, bottom comes to 308; halfway through the animation the lift is 4.
 */
const CTA_KEYBOARD_GAP = 24;
const CTA_BOTTOM_PADDING = 16;

/** Moves up and down with the keyboard. */
export function UpdateButton({ state, actions }: EmergencyAddressEditor) {
  const { t } = useLingui();
  const { height, progress } = useKeyboardAnimation();
  const style = useAnimatedStyle(() => {
    // The animated height already counts up with the progress.
    const lift = progress.get() * (CTA_KEYBOARD_GAP - CTA_BOTTOM_PADDING);
    return { bottom: height.get() + lift };
  });
  // Loading of the user blocks the button as well, not just a lookup or a save under way.
  const isBusy = state.busy || state.isLoading;
  return (
    <Animated.View
      className="absolute inset-x-0 bg-miscellaneous-sheet-background-base px-4 pt-3"
      style={[{ paddingBottom: CTA_BOTTOM_PADDING }, style]}
    >
      <Button
        size="lg"
        disabled={!state.valid || isBusy}
        loading={isBusy}
        accessibilityHint={t`Updates your registered emergency address`}
        onPress={actions.submitSearchInput}
        testID="settings.emergency-address.save"
      >
        <Text variant="body2High">
          <Trans>Update</Trans>
        </Text>
      </Button>
    </Animated.View>
  );
}
