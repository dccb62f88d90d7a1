import { useLingui } from "@lingui/react/macro";
import type { ComponentType } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useCover } from "#/src/platform/cover";
import { callActions, useCallStore } from "../engine/store";
import { type CallPreflightBlockerContext, CallPreflightBlockerType } from "../engine/types";
import { MicrophonePermissionSheet } from "./microphone-permission-sheet";

interface BlockerSheetProps {
  context: CallPreflightBlockerContext;
  onDismissRequest: () => void;
}

const BLOCKER_SHEETS: Record<CallPreflightBlockerType, ComponentType<BlockerSheetProps>> = {
  [CallPreflightBlockerType.MicrophonePermission]: MicrophonePermissionSheet,
};

/** Says above everything else what keeps a call from being answered. */
export function CallPreflightBlockerHost() {
  const { t } = useLingui();
  const blocker = useCallStore((state) => state.callPreflightBlockerState);
  const cover = useCover(Boolean(blocker));
  if (!blocker) return null;
  const Sheet = BLOCKER_SHEETS[blocker.type];
  return (
    <View ref={cover} className="absolute inset-0 z-50 justify-end">
      <Pressable
        role="button"
        accessibilityLabel={t`Dismiss`}
        accessibilityHint={t`Closes this sheet`}
        onPress={callActions.clearCallPreflightBlockerState}
        className="bg-black/40"
        style={StyleSheet.absoluteFill}
      />
      <Sheet context={blocker.context} onDismissRequest={callActions.clearCallPreflightBlockerState} />
    </View>
  );
}
