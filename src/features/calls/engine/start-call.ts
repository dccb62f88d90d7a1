import { withTimeout } from "#/packages/core/with-timeout";
import { forgetFailedFetch, getJwt } from "#/src/api/jwt-cache";
import { getLogger } from "#/src/foundation/logger";
import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";
import { MavuRtc } from "#/src/platform/rtc";
import {
  CallDirection,
  CallError,
  CallOrigin,
  type CallResult,
  CallState,
  CallType,
} from "#/src/platform/rtc/contract";
import { LINE_START_MS } from "#/src/platform/rtc/line-protocol";
import { promotionsActions } from "#/src/services/contacts/promotions-store";
import { abandonStaleCall, trackStart } from "./abandoned-calls";
import { ensureAudioDevicesPopulated } from "./audio-routes";
import { nameOtherParty, seedCallEntry } from "./build-call-entry";
import { getCountryCode } from "./cached-user";
import { buildPendingOutgoingCallId, isPendingOutgoingCallId } from "./call-ids";
import { isEmergency } from "./emergency-call";
import { EmergencyOrigin, isEmergencyOrigin } from "./emergency-number";
import { AuthTokenMissingValidationError, FailedToStartCallError } from "./errors";
import { removeCallFromStore } from "./remove-call";
import { getEntry, isOver, selectIsOnCall } from "./selectors";
import { reportStartFailure } from "./start-failure";
import { callActions, useCallStore } from "./store";
import { type CallErrorRetryContext, CallKind, type PendingOutgoingCallContext } from "./types";
import { validateCall } from "./validate-call";

interface StartCallOptions {
  /** From the call-error screen's "Call again". */
  callErrorRetry?: Omit<CallErrorRetryContext, "attemptId"> | null;
  /** From the call-ended screen: the new call may take the place of this one. */
  replaceActiveEndedCallId?: string | null;
  /** What the user was typing for the same person when the last call ended or failed. */
  draft?: string;
}

const logger = getLogger("call-handlers");

/** Whether the attempt was given up or replaced by a newer one: it may then show nothing any more. */
function isStale({ attemptId }: PendingOutgoingCallContext): boolean {
  if (attemptId === useCallStore.getState().callAttemptId) return false;
  logger.info("[startCall] stale attempt", { attemptId });
  return true;
}

function findReplaceableCall(callId: string | null | undefined): string | null {
  const { activeCallId, calls } = useCallStore.getState();
  if (!callId || callId !== activeCallId) return null;
  const entry = calls.get(callId);
  return entry && isOver(entry) ? callId : null;
}

/** Removes an active call that the app or the line doesn't know: it would keep the user from calling. */
function dropGhostCall(): void {
  const { activeCallId, calls } = useCallStore.getState();
  if (activeCallId === null) return;
  const entry = calls.get(activeCallId);
  const isKnown =
    entry?.state === CallState.Ended ||
    isPendingOutgoingCallId(activeCallId) ||
    MavuRtc.getCall(activeCallId) !== null;
  if (entry && isKnown) return;
  logger.warn("[startCall] dropping a call that nobody knows", { callId: activeCallId });
  callActions.removeCall(activeCallId);
  callActions.setActiveCallId(null);
}

async function getToken(): Promise<string> {
  // Tries again even right after a failure: the network may be back, and the call may be to 911.
  forgetFailedFetch();
  const token = await withTimeout(getJwt(), LINE_START_MS, "no token in time").catch(() => undefined);
  if (!token) throw new AuthTokenMissingValidationError();
  return token;
}

/** Shows the call's screen with its "End Call" button, before anything is waited for. */
function showPlaceholder(attempt: PendingOutgoingCallContext): string {
  const placeholderId = buildPendingOutgoingCallId(attempt.attemptId);
  const entry = seedCallEntry({
    ...attempt,
    direction: CallDirection.Outgoing,
    state: CallState.Initiating,
    hasShownCallScreen: true,
  });
  callActions.addCall(placeholderId, entry);
  callActions.setActiveCallId(placeholderId);
  // The loudspeaker can be chosen while it still rings.
  ensureAudioDevicesPopulated();
  void nameOtherParty(entry);
  return placeholderId;
}

/** Gives the placeholder the call's id. If the line has reported the call already, both entries become one. */
function bindPlaceholder(placeholderId: string, callResult: CallResult): void {
  const { calls } = useCallStore.getState();
  const placeholder = calls.get(placeholderId);
  if (!placeholder) return;
  const reported = calls.get(callResult.callId);
  if (!reported) {
    callActions.updateCall(placeholderId, { callResult });
    return;
  }
  const { state, direction, messages, callResult: reportedResult } = reported;
  callActions.replaceCallId(placeholderId, callResult.callId, {
    state,
    direction,
    messages,
    callResult: reportedResult,
  });
}

function clearPendingContext(attempt: PendingOutgoingCallContext): void {
  const { pendingOutgoingCallContext } = useCallStore.getState();
  if (pendingOutgoingCallContext === attempt) callActions.clearPendingOutgoingCallContext();
}

/**
 * Refuses incoming calls as soon as the user has pressed to call 911, although `startCall` may have to wait. The
 * returned function ends that, and is called after `startCall`.
 */
export function announceEmergencyCall(otherSideNumber: string): () => void {
  const state = useCallStore.getState();
  const attempt = {
    callKind: CallKind.Relay,
    otherSideNumber,
    // A call on the screen goes on, since 911 may join it. An attempt that isn't shown yet is given up.
    attemptId: selectIsOnCall(state) ? state.callAttemptId : callActions.advanceCallAttemptId(),
    originScreen: EmergencyOrigin.EmergencyLocation,
  };
  callActions.setPendingOutgoingCallContext(attempt);
  return () => clearPendingContext(attempt);
}

async function placeCall(
  token: string,
  withinMs: number,
  attempt: PendingOutgoingCallContext,
  placeholderId: string,
): Promise<void> {
  const options = { type: CallType.Relay, origin: CallOrigin.InApp, withinMs };
  const result = await trackStart(attempt, MavuRtc.startCall(token, attempt.otherSideNumber, options));
  if (result.error !== CallError.None) throw new FailedToStartCallError(result.error, result.callId);
  if (isStale(attempt)) {
    removeCallFromStore(placeholderId);
    void abandonStaleCall(result.callId);
    return;
  }
  bindPlaceholder(placeholderId, result);
  promotionsActions.contacts.clearCallFailedPromotion();
  logger.info("[startCall] success", { callId: result.callId, kind: attempt.callKind });
}

/**
 * Calls a number. Whatever hinders the call is shown to the user here; the promise settles once the line has taken the
 * call or the attempt is over.
 */
export async function startCall(
  callKind: CallKind,
  number: string,
  originScreen?: string,
  { callErrorRetry, replaceActiveEndedCallId, draft = "" }: StartCallOptions = {},
): Promise<void> {
  const replacedCallId = findReplaceableCall(replaceActiveEndedCallId);
  callActions.clearCallErrorRetryContext();
  if (!replacedCallId) dropGhostCall();
  if (!replacedCallId && useCallStore.getState().activeCallId !== null) {
    logger.warn("[startCall] call already in progress");
    return;
  }

  const attempt: PendingOutgoingCallContext = {
    callKind,
    otherSideNumber: normalizePhoneNumberE164(number, getCountryCode()),
    attemptId: callActions.advanceCallAttemptId(),
    originScreen: originScreen ?? null,
    draft,
  };
  callActions.setPendingOutgoingCallContext(attempt);
  if (callErrorRetry) {
    callActions.setCallErrorRetryContext({ ...callErrorRetry, attemptId: attempt.attemptId });
  }

  let placeholderId: string | undefined;
  let isValidated = false;
  try {
    // Shows a 911 call before the checks, which may wait for the backend: the user might otherwise press again.
    if (isEmergency(attempt.otherSideNumber) && isEmergencyOrigin(originScreen))
      placeholderId = showPlaceholder(attempt);
    await validateCall(callKind, attempt.otherSideNumber, originScreen);
    isValidated = true;
    if (isStale(attempt)) return;
    placeholderId ??= showPlaceholder(attempt);
    const ringBy = performance.now() + LINE_START_MS;
    const token = await getToken();
    // The user has hung up before the line was asked to call.
    if (isStale(attempt)) return;
    // The line gets the time that fetching the token has left.
    await placeCall(token, ringBy - performance.now(), attempt, placeholderId);
    if (replacedCallId) removeCallFromStore(replacedCallId);
  } catch (error) {
    const wasStale = isStale(attempt);
    const { draft = attempt.draft } = getEntry(placeholderId ?? "") ?? {};
    if (placeholderId) removeCallFromStore(placeholderId);
    if (replacedCallId) callActions.returnToCall(replacedCallId);
    if (!wasStale) reportStartFailure(error, { ...attempt, draft }, isValidated);
  } finally {
    clearPendingContext(attempt);
  }
}
