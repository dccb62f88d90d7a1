import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { usePermissionsStore } from "#/src/services/permissions";
import { getNativeCallIdForActiveCall } from "../../engine/call-ids";
import { selectActiveCall } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";

const logger = getLogger("call-mute");

export function createMuteControls() {
  let latestRequest = 0;

  async function toggleMute(): Promise<void> {
    const state = useCallStore.getState();
    const callId = state.activeCallId;
    const entry = selectActiveCall(state);
    if (callId === null || !entry) return;
    const micStatus = usePermissionsStore.getState().statuses.microphone;
    if (micStatus !== "granted") {
      logger.info("toggleMute blocked — microphone permission not granted", { callId, micStatus });
      return;
    }
    const mute = !entry.mute;
    const request = ++latestRequest;
    callActions.updateCall(callId, { mute });
    try {
      await MavuRtc.setMicrophoneMuted(getNativeCallIdForActiveCall(callId), mute);
    } catch (error) {
      // After a later press, only that one counts.
      if (request === latestRequest) callActions.updateCall(callId, { mute: !mute });
      logger.error("Failed to toggle mute", { callId, error });
    }
  }

  return { toggleMute };
}

export const useCallMute = () => useState(createMuteControls)[0];
