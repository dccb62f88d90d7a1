import { patchCallDurationInCache, refetchRecentCalls } from "#/src/api/queries/calls";
import { getUserFromCache, refetchUser } from "#/src/api/queries/user";
import { removeCallFromStore } from "../engine/remove-call";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import { logger } from "./logger";

/** Fetches the history with the call just ended, and gives it the length measured on this phone. Never rejects. */
export async function refreshRecentCallsAfterEndedDismiss(callId: string, duration: number): Promise<void> {
  try {
    await refetchRecentCalls();
  } catch (error) {
    logger.warn("Failed to refetch recent calls after ended call dismiss", { callId, error });
    return;
  }
  try {
    patchCallDurationInCache(callId, duration);
  } catch (error) {
    logger.warn("Failed to patch ended call duration in recents cache", { callId, duration, error });
  }
}

/** Puts the ended call on the screen away. */
export function dismissEndedCall(): void {
  const state = useCallStore.getState();
  if (state.activeCallId === null) return;
  void refreshRecentCallsAfterEndedDismiss(state.activeCallId, selectActiveCall(state)?.elapsed ?? 0);
  // The dialer shows its hint for the first call until the user's record counts one.
  if (getUserFromCache()?.stats?.calls_count === 0) void refetchUser();
  removeCallFromStore(state.activeCallId);
}
