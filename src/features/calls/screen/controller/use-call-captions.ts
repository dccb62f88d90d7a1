import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CCState } from "#/src/platform/rtc/contract";
import { TOGGLE_DEBOUNCE_MS } from "../../engine/constants";
import { selectActiveCall } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";
import { firstOfBurst } from "./first-of-burst";

const logger = getLogger("call-captions");

export async function toggleCaptions(): Promise<void> {
  const state = useCallStore.getState();
  const callId = state.activeCallId;
  const entry = selectActiveCall(state);
  if (callId === null || !entry) return;
  const { ccEnabled } = entry;
  callActions.updateCall(callId, { ccEnabled: !ccEnabled });
  try {
    await MavuRtc.setCaptionsState(callId, ccEnabled ? CCState.OFF : CCState.ON);
  } catch (error) {
    callActions.updateCall(callId, { ccEnabled });
    logger.error("Failed to toggle captions", { callId, error });
  }
}

const createCaptionControls = () => ({ toggleCC: firstOfBurst(toggleCaptions, TOGGLE_DEBOUNCE_MS) });

export const useCallCaptions = () => useState(createCaptionControls)[0];
