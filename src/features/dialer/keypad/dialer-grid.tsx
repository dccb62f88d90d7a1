import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { KeyArea } from "#/src/design-system/keypad/key";
import { KEYPAD_ROWS } from "#/src/design-system/keypad/keys";
import { triggerPressHaptic } from "#/src/design-system/keypad/press-feedback";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { MIN_HORIZONTAL_PADDING, useDialerDimensions } from "../dialer-dimensions";
import { DialerButton } from "./dialer-button";
import { DialerDeleteButton } from "./dialer-delete-button";

const DIALER_ROWS = KEYPAD_ROWS;

export interface DialerGridProps {
  /** Answers false when it refused the key. */
  onPressKey?: (key: string) => boolean;
  onPressCall: () => void;
  onPressDelete: () => void;
  canDelete: boolean;
  /** True from the press on "Call" until the call's own screen opens or the call fails. */
  isStartingCall?: boolean;
}

export function DialerGrid({
  onPressKey,
  onPressCall,
  onPressDelete,
  canDelete,
  isStartingCall,
}: DialerGridProps) {
  const { t } = useLingui();
  const { buttonSize, rowGap, columnGap, bottomPadding } = useDialerDimensions();

  const enter = (key: string) => {
    if (onPressKey?.(key) !== false) triggerPressHaptic();
  };
  const call = () => {
    triggerPressHaptic();
    onPressCall();
  };

  return (
    <KeyArea
      {...PRESS_KEEPS_FOCUS}
      role="group"
      // The keypad reaches down to the tab bar: it types on while a hand rests below its keys.
      style={{ gap: rowGap, paddingHorizontal: MIN_HORIZONTAL_PADDING, paddingBottom: bottomPadding }}
    >
      {DIALER_ROWS.map((row) => (
        <View key={row[0]?.main} className="flex-row justify-center" style={{ columnGap }}>
          {row.map(({ main, subtitle, longPressValue }) => (
            <DialerButton
              key={main}
              main={main}
              subtitle={subtitle}
              accessibilityLabel={main}
              accessibilityHint={t`Enters ${main}`}
              onPress={() => enter(main)}
              onLongPress={longPressValue ? () => enter(longPressValue) : undefined}
              longPressLabel={t`Enter ${longPressValue}`}
            />
          ))}
        </View>
      ))}
      <View className="flex-row justify-center" style={{ columnGap }}>
        <Spacer size={buttonSize} />
        <DialerButton
          variant="success"
          icon="phone-filled"
          busy={isStartingCall}
          accessibilityLabel={t`Call`}
          accessibilityHint={t`Starts a call to the dialed number`}
          onPress={call}
          waitsForLift
        />
        <DialerDeleteButton isVisible={canDelete} onPress={onPressDelete} />
      </View>
    </KeyArea>
  );
}

/** Keeps the call button under the "0". */
const Spacer = ({ size }: { size: number }) => (
  <View
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    className="pointer-events-none"
    style={{ width: size, height: size }}
  />
);
