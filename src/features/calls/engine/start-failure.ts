import { getLogger } from "#/src/foundation/logger";
import { promotionsActions } from "#/src/services/contacts/promotions-store";
import { ERROR_FEEDBACK_DELAY_MS } from "./constants";
import {
  CALL_START_FAILURE_SCREEN_ERRORS,
  ERROR_TO_UI_HANDLER_MAP,
  showGenericCallError,
} from "./error-reactions";
import { CallValidationError, FailedToStartCallError } from "./errors";
import { callActions, useCallStore } from "./store";
import {
  type CallErrorReason,
  CallKind,
  type PendingOutgoingCallContext,
  ValidationErrorCode,
} from "./types";

const logger = getLogger("call-handlers");

/** The user has something to do first: nothing went wrong. */
const PREFLIGHT_BLOCKERS: ReadonlySet<ValidationErrorCode> = new Set([
  ValidationErrorCode.ANONYMOUS_NUMBER,
  ValidationErrorCode.CONSENT_NOT_SIGNED,
  ValidationErrorCode.EMERGENCY_NUMBER,
  ValidationErrorCode.InvalidPhoneNumber,
  ValidationErrorCode.MicrophonePermissionDenied,
  ValidationErrorCode.NAME_NOT_VALID,
]);

/** With all that it takes to call again. */
export function showFailedCall(
  { callKind, otherSideNumber, attemptId, originScreen, draft }: PendingOutgoingCallContext,
  reason: CallErrorReason,
): void {
  callActions.setCallErrorScreenState({ callKind, otherSideNumber, attemptId, originScreen, draft, reason });
}

/** Shows what the error calls for; answers whether there was anything. */
function dispatchErrorUi(error: unknown, attempt: PendingOutgoingCallContext): boolean {
  if (!(error instanceof CallValidationError)) return false;
  const { code, metadata } = error;
  if (CALL_START_FAILURE_SCREEN_ERRORS.has(code)) {
    showFailedCall(attempt, { type: "code", code });
    return true;
  }
  const react = ERROR_TO_UI_HANDLER_MAP[code];
  if (!react) return false;
  react(metadata);
  callActions.clearCallErrorRetryContext();
  return true;
}

/** Tells of a failure that nothing else tells of, unless another call is started meanwhile. */
export function dismissWithErrorFeedback(handled: boolean): void {
  if (handled) return;
  const { callAttemptId } = useCallStore.getState();
  setTimeout(() => {
    if (useCallStore.getState().callAttemptId === callAttemptId) showGenericCallError();
  }, ERROR_FEEDBACK_DELAY_MS);
}

function logFailure(error: unknown, kind: CallKind): void {
  const isPreflight = error instanceof CallValidationError && !(error instanceof FailedToStartCallError);
  if (isPreflight && PREFLIGHT_BLOCKERS.has(error.code)) {
    logger.warn("[startCall] preflight blocked", { kind, code: error.code });
  } else {
    logger.error("[startCall] failed", { kind, error });
  }
}

/** The contact's page then tells what else may help. */
export function hintAtRefusal(callKind: CallKind, originScreen: string | null | undefined): void {
  if (callKind === CallKind.Relay && originScreen === "contact-detail") {
    promotionsActions.contacts.showCallFailedPromotion();
  }
}

export function reportStartFailure(
  error: unknown,
  attempt: PendingOutgoingCallContext,
  { isValidated, originScreen }: { isValidated: boolean; originScreen?: string },
): void {
  const handled = dispatchErrorUi(error, attempt);
  if (!handled) callActions.clearCallErrorRetryContext();
  logFailure(error, attempt.callKind);
  if (isValidated) dismissWithErrorFeedback(handled);
  else if (!handled) showGenericCallError();
  if (isValidated && error instanceof FailedToStartCallError) hintAtRefusal(attempt.callKind, originScreen);
}
