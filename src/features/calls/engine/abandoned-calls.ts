import { getLogger } from "#/src/foundation/logger";
import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { CallDirection, type NativeCall } from "#/src/platform/rtc/contract";
import { endNativeCall, isLiveOnLine } from "./native-end";
import { useCallStore } from "./store";
import type { PendingOutgoingCallContext } from "./types";

const SECOND_TRY_MS = 2000;

const logger = getLogger("call-handlers");

const startsInFlight = new Set<PendingOutgoingCallContext>();
const abandonedCallIds = new Set<string>();

/** Remembers an attempt to call until the line has answered with the call's id. */
export async function trackStart<Started>(
  attempt: PendingOutgoingCallContext,
  start: Promise<Started>,
): Promise<Started> {
  startsInFlight.add(attempt);
  try {
    return await start;
  } finally {
    startsInFlight.delete(attempt);
  }
}

/** Whether the line may still refuse a call that the user has given up. */
export function isAbandonedStartInFlight(): boolean {
  const { callAttemptId } = useCallStore.getState();
  return [...startsInFlight].some(({ attemptId }) => attemptId !== callAttemptId);
}

/** Ends a call that the user has given up. It is never shown again, even if the line fails to end it. */
export async function abandonCall(callId: string): Promise<void> {
  abandonedCallIds.add(callId);
  // Asked first, since the line forgets the call as soon as the user closes the screen of its end.
  const isLive = isLiveOnLine(callId);
  try {
    await endNativeCall(callId);
  } catch (error) {
    // Tries again, or the other side would stay on the line.
    if (isLive) setTimeout(() => void endNativeCall(callId).catch(() => {}), SECOND_TRY_MS);
    throw error;
  }
}

export const abandonStaleCall = (callId: string): Promise<void> =>
  abandonCall(callId).catch((error) => logger.warn("[startCall] stale cleanup failed", { callId, error }));

/** Whether the user has given this call up or hung up: what the line still reports of it is not to be shown. */
export function isAbandonedCall({ callId, direction, otherSideNumber }: NativeCall): boolean {
  if (abandonedCallIds.has(callId)) return true;
  if (direction !== CallDirection.Outgoing) return false;
  const { callAttemptId } = useCallStore.getState();
  const matching = [...startsInFlight].filter((start) =>
    phoneNumbersMatch(start.otherSideNumber, otherSideNumber ?? ""),
  );
  return matching.length > 0 && matching.every(({ attemptId }) => attemptId !== callAttemptId);
}
