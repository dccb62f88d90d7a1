import { CallDirection } from "#/src/platform/rtc/contract";
import type { CallEntry } from "./types";

const PENDING_OUTGOING_PREFIX = "pending-outgoing-";

/** Names an outgoing call until the line has given it an id. */
export const buildPendingOutgoingCallId = (attemptId: number): string =>
  `${PENDING_OUTGOING_PREFIX}${attemptId}`;

export const isPendingOutgoingCallId = (id: string | null | undefined): id is string =>
  id?.startsWith(PENDING_OUTGOING_PREFIX) ?? false;

/** A name that stays the same for the whole call. The id of an outgoing call changes once the line has given it one. */
export const getLastingCallName = (
  callId: string,
  { direction, attemptId }: Pick<CallEntry, "direction" | "attemptId">,
): string => (direction === CallDirection.Outgoing ? `attempt-${attemptId}` : callId);

/** The calling module knows the call in set-up by the empty id. */
export const getNativeCallIdForActiveCall = (id: string): string => (isPendingOutgoingCallId(id) ? "" : id);
