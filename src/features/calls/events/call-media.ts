import { getLogger } from "#/src/foundation/logger";
import { type AudioDevicesRecord, CCState } from "#/src/platform/rtc/contract";
import { permissionsActions, usePermissionsStore } from "#/src/services/permissions";
import { getEntry, isActiveCall } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";
import { CallPreflightBlockerContext, CallPreflightBlockerType } from "../engine/types";

const logger = getLogger("call-listeners");

export const handleAudioDevicesEvent = ({ devices, selectedDevice }: AudioDevicesRecord): void =>
  callActions.setAudioDevices(devices, selectedDevice ?? undefined);

/** The line also mutes a call on hold. That doesn't change the user's own choice. */
export function handleMicrophoneMuteEvent(callId: string, mute: boolean): void {
  if (!isActiveCall(callId)) return;
  if (getEntry(callId)?.isOnHold) logger.debug("[microphoneMuteChanged] ignoring for held call", { callId });
  else callActions.updateCall(callId, { mute });
}

export function handleMicrophonePermissionMissingEvent(callId: string): void {
  logger.warn("[microphonePermissionMissing]", { callId });
  // Reads the refusal into the store, so that `followMicrophonePermission` notices when the user allows it.
  permissionsActions.check("microphone").catch(() => {});
  if (getEntry(callId)) {
    callActions.updateCall(callId, { micDisabled: true, mute: true });
    return;
  }
  callActions.setCallPreflightBlockerState({
    type: CallPreflightBlockerType.MicrophonePermission,
    context: CallPreflightBlockerContext.Incoming,
  });
}

/**
 * Once the user has allowed the microphone, closes the question for it, and lets them unmute running calls. Until they
 * do so, these stay muted.
 */
export const followMicrophonePermission = (): (() => void) =>
  usePermissionsStore.subscribe(({ statuses }) => {
    if (statuses.microphone !== "granted") return;
    const { callPreflightBlockerState: blocker } = useCallStore.getState();
    if (blocker?.type === CallPreflightBlockerType.MicrophonePermission)
      callActions.clearCallPreflightBlockerState();
    for (const [callId, { micDisabled }] of useCallStore.getState().calls) {
      if (micDisabled) callActions.updateCall(callId, { micDisabled: false });
    }
  });

export function handleCaptionsStateEvent(callId: string, state: CCState): void {
  if (isActiveCall(callId)) callActions.updateCall(callId, { ccEnabled: state === CCState.ON });
}

export function handleCallDurationEvent(callId: string, elapsed: number): void {
  const isLater = elapsed > (getEntry(callId)?.elapsed ?? 0);
  if (isActiveCall(callId) && isLater) callActions.updateCall(callId, { elapsed });
}
