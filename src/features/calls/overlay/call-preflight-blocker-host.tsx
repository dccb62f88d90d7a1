import { useLingui } from "@lingui/react/macro";
import { type ComponentType, useEffect } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useScreenChange } from "#/src/design-system/stray-presses";
import { useCover } from "#/src/platform/cover";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { callActions, useCallStore } from "../engine/store";
import { type CallPreflightBlockerState, CallPreflightBlockerType } from "../engine/types";
import { SecondCaller } from "../incoming/second-caller";
import { EmergencyLocationSheet } from "./emergency-location-sheet";
import { MicrophonePermissionSheet } from "./microphone-permission-sheet";

type BlockerSheetProps = Omit<CallPreflightBlockerState, "type"> & { onDismissRequest: () => void };

const BLOCKER_SHEETS: Record<CallPreflightBlockerType, ComponentType<BlockerSheetProps>> = {
  [CallPreflightBlockerType.MicrophonePermission]: MicrophonePermissionSheet,
  [CallPreflightBlockerType.EmergencyLocation]: EmergencyLocationSheet,
};

function close(): void {
  callActions.clearCallPreflightBlockerState();
}

function Blocker({ type, ...blocker }: CallPreflightBlockerState) {
  const { t } = useLingui();
  const cover = useCover();
  useScreenChange();
  useEffect(() => {
    const subscription = onHardwareBack(() => {
      close();
      return true;
    });
    return () => subscription.remove();
  }, []);
  const Sheet = BLOCKER_SHEETS[type];
  return (
    <View ref={cover} className="absolute inset-0 z-50 justify-end">
      <Pressable
        role="button"
        accessibilityLabel={t`Dismiss`}
        accessibilityHint={t`Closes this sheet`}
        onPress={close}
        className="bg-black/40"
        style={StyleSheet.absoluteFill}
      />
      <Sheet {...blocker} onDismissRequest={close} />
      <View className="absolute inset-x-0 top-0">
        <SecondCaller />
      </View>
    </View>
  );
}

/** Asks the user for what a call still needs. Only a ringing call is shown above it. */
export function CallPreflightBlockerHost() {
  const blocker = useCallStore((state) => state.callPreflightBlockerState);
  return blocker && <Blocker {...blocker} />;
}
