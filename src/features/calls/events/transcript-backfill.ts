import { wait } from "#/packages/core/wait";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CallState, type TranscriptSegment } from "#/src/platform/rtc/contract";
import { getEntry, isActiveCall } from "../engine/selectors";
import { callActions } from "../engine/store";
import { type CallEntry, MessageKind, type TranscriptMessage } from "../engine/types";
import { toSpokenMessage } from "./spoken-messages";

/** The line needs a moment after it is back; then one more try. */
const DELAYS_MS = [500, 2000];

const logger = getLogger("call-transcript");

function toMissedMessage(entry: CallEntry, segment: TranscriptSegment): TranscriptMessage {
  const known = entry.messages.get(segment.segmentId);
  const message = toSpokenMessage(entry, segment, known?.createdAt ?? segment.startTime);
  // An uncertain caption stays uncertain, so that it is still removed when the user changes the language.
  if (message.kind === MessageKind.Segment && known?.kind === MessageKind.Segment) {
    return { ...message, uncertainSince: known.uncertainSince };
  }
  return message;
}

async function fetchMissed(callId: string, lastSegmentId: string | null): Promise<void> {
  if (!isActiveCall(callId) || getEntry(callId)?.state === CallState.Ended) {
    logger.info("Backfill aborted — call no longer active", { callId });
    return;
  }
  logger.debug("Requesting transcript history", { callId, lastSegmentId });
  const segments = await MavuRtc.getTranscriptHistory(callId, lastSegmentId ?? undefined);
  const entry = getEntry(callId);
  if (!entry || !isActiveCall(callId)) {
    logger.info("Backfill discarded — call no longer active", { callId });
    return;
  }
  if (segments.length === 0) {
    logger.debug("No segments to backfill", { callId });
    return;
  }
  callActions.addMessages(
    callId,
    segments.map((segment) => toMissedMessage(entry, segment)),
  );
  logger.info("Backfilled transcript", { callId, count: segments.length });
}

/** Fetches what was said while the connection was lost. Never rejects. */
export async function backfillTranscriptHistory(callId: string, lastSegmentId: string | null): Promise<void> {
  let failure: unknown;
  for (const delay of DELAYS_MS) {
    await wait(delay);
    try {
      await fetchMissed(callId, lastSegmentId);
      return;
    } catch (error) {
      failure = error;
    }
  }
  logger.warn("Backfill failed after retry", { callId, lastSegmentId, error: failure });
}
