import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { HOLD_DEBOUNCE_MS } from "../../engine/constants";
import { endCall } from "../../engine/end-call";
import { selectFirstHeldCallId } from "../../engine/selectors";
import { useCallStore } from "../../engine/store";
import { firstOfBurst } from "./first-of-burst";

const logger = getLogger("call-hold");

async function resumeInstead(heldCallId: string, activeCallId: string): Promise<void> {
  try {
    await MavuRtc.resumeCall(heldCallId);
  } catch (error) {
    logger.error("failed to resume held call during swap, restoring active", { heldCallId, error });
    await MavuRtc.resumeCall(activeCallId).catch((restoreError) =>
      logger.error("failed to restore active call after swap failure", { activeCallId, error: restoreError }),
    );
  }
}

/** Resumes the call on the screen, which is still on hold because resuming it failed before. */
const resumeAgain = (callId: string): Promise<void> =>
  MavuRtc.resumeCall(callId).catch((error) =>
    logger.error("failed to resume the active call", { callId, error }),
  );

/** Only asks the line to swap. The screen follows the events that the line then sends. */
async function swap(activeCallId: string, heldCallId: string): Promise<void> {
  logger.debug(`swap active=${activeCallId} <-> held=${heldCallId}`);
  try {
    await MavuRtc.holdCall(activeCallId);
  } catch (error) {
    logger.error("failed to hold active call during swap", { activeCallId, error });
    return;
  }
  await resumeInstead(heldCallId, activeCallId);
}

/** The first one, where none is named. */
function endHeldCall(heldCallId = selectFirstHeldCallId(useCallStore.getState())): void {
  if (heldCallId === null) return;
  logger.debug(`ending held call ${heldCallId}`);
  void endCall(heldCallId);
}

export function createHoldControls() {
  let isSwapping = false;

  const swapCalls = firstOfBurst(async (wanted?: string) => {
    if (isSwapping) {
      logger.debug("swap already in progress, ignoring");
      return;
    }
    const state = useCallStore.getState();
    const heldCallId = wanted ?? selectFirstHeldCallId(state);
    if (state.activeCallId === null || heldCallId === null) return;
    isSwapping = true;
    if (heldCallId === state.activeCallId) await resumeAgain(heldCallId);
    else await swap(state.activeCallId, heldCallId);
    isSwapping = false;
  }, HOLD_DEBOUNCE_MS);

  return { swapCalls, endHeldCall };
}

export const useCallHold = () => useState(createHoldControls)[0];
