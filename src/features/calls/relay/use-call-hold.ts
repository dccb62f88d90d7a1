import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { HOLD_DEBOUNCE_MS } from "../engine/constants";
import { endCall } from "../engine/end-call";
import { selectFirstHeldCallId } from "../engine/selectors";
import { useCallStore } from "../engine/store";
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

/** The line's own events then move the calls on the screen. */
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

function endHeldCall(): void {
  const heldCallId = selectFirstHeldCallId(useCallStore.getState());
  if (heldCallId === null) return;
  logger.debug(`ending held call ${heldCallId}`);
  void endCall(heldCallId);
}

export function createHoldControls() {
  let isSwapping = false;

  const swapCalls = firstOfBurst(async () => {
    if (isSwapping) {
      logger.debug("swap already in progress, ignoring");
      return;
    }
    const state = useCallStore.getState();
    const heldCallId = selectFirstHeldCallId(state);
    if (state.activeCallId === null || heldCallId === null) return;
    isSwapping = true;
    await swap(state.activeCallId, heldCallId);
    isSwapping = false;
  }, HOLD_DEBOUNCE_MS);

  return { swapCalls, endHeldCall };
}

export const useCallHold = () => useState(createHoldControls)[0];
