const PENDING_OUTGOING_PREFIX = "pending-outgoing-";

/** Names an outgoing call until the line has given it an id. */
export const buildPendingOutgoingCallId = (attemptId: number): string =>
  `${PENDING_OUTGOING_PREFIX}${attemptId}`;

export const isPendingOutgoingCallId = (id: string | null | undefined): id is string =>
  id?.startsWith(PENDING_OUTGOING_PREFIX) ?? false;

/** The calling module knows the call in set-up by the empty id. */
export const getNativeCallIdForActiveCall = (id: string): string => (isPendingOutgoingCallId(id) ? "" : id);
