import { patchCallDurationInCache, refetchRecentCalls } from "#/src/api/queries/calls";
import { logger } from "./logger";

/** The history learns of the call just ended, with its length as this phone measured it. Never rejects. */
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
