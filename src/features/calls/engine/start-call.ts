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
import { isHelp } from "./emergency-call";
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

/** Only the newest attempt may show anything. */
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

/** What is active in name only, unknown to the app or to the line, must not keep the user from calling. */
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
  // The network may be back since: nobody who calls for help is turned away for what failed before.
  forgetFailedFetch();
  const token = await withTimeout(getJwt(), LINE_START_MS, "no token in time").catch(() => undefined);
  if (!token) throw new AuthTokenMissingValidationError();
  return token;
}

/** The call screen is there, with its hang-up button, before anything is waited for. */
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

/** The line may have reported the call already: then the placeholder and that entry become one. */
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
 * Callers are refused from the press that calls help on, though the call may have to wait for something before
 * `startCall`. The function that this returns is called when that is over.
 */
export function announceEmergencyCall(otherSideNumber: string): () => void {
  const state = useCallStore.getState();
  const attempt = {
    callKind: CallKind.Relay,
    otherSideNumber,
    // Help may join a call that is still being set up. One that isn't on the screen yet would only be in its way.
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
  try {
    // Else whoever has called for help sees nothing of it while the check waits for the backend, and may call anew.
    if (isHelp(attempt.otherSideNumber) && isEmergencyOrigin(originScreen))
      placeholderId = showPlaceholder(attempt);
    await validateCall(callKind, attempt.otherSideNumber, originScreen);
    if (isStale(attempt)) return;
    placeholderId ??= showPlaceholder(attempt);
    const ringBy = performance.now() + LINE_START_MS;
    const token = await getToken();
    // Hung up meanwhile: nobody has been called yet.
    if (isStale(attempt)) return;
    // The line has what the token has left of the time.
    await placeCall(token, ringBy - performance.now(), attempt, placeholderId);
    if (replacedCallId) removeCallFromStore(replacedCallId);
  } catch (error) {
    const wasStale = isStale(attempt);
    const { draft = attempt.draft } = getEntry(placeholderId ?? "") ?? {};
    if (placeholderId) removeCallFromStore(placeholderId);
    if (replacedCallId) callActions.returnToCall(replacedCallId);
    if (!wasStale) reportStartFailure(error, { ...attempt, draft }, placeholderId !== undefined);
  } finally {
    clearPendingContext(attempt);
  }
}
