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

/** Reasons that are no faults: the user only has to do something first. */
const PREFLIGHT_BLOCKERS: ReadonlySet<ValidationErrorCode> = new Set([
  ValidationErrorCode.ANONYMOUS_NUMBER,
  ValidationErrorCode.CONSENT_NOT_SIGNED,
  ValidationErrorCode.EMERGENCY_NUMBER,
  ValidationErrorCode.InvalidPhoneNumber,
  ValidationErrorCode.MicrophonePermissionDenied,
  ValidationErrorCode.NAME_NOT_VALID,
]);

/** Shows the error's screen, with all that "Call again" needs. */
export function showFailedCall(
  { callKind, otherSideNumber, attemptId, originScreen, draft }: PendingOutgoingCallContext,
  reason: CallErrorReason,
): void {
  callActions.setCallErrorScreenState({ callKind, otherSideNumber, attemptId, originScreen, draft, reason });
}

/** Shows the screen or question that belongs to the error; answers false if there is none. */
function dispatchErrorUi(error: unknown, attempt: PendingOutgoingCallContext | undefined): boolean {
  if (!(error instanceof CallValidationError)) return false;
  const { code, metadata } = error;
  if (attempt && CALL_START_FAILURE_SCREEN_ERRORS.has(code)) {
    showFailedCall(attempt, { type: "code", code });
    return true;
  }
  const react = ERROR_TO_UI_HANDLER_MAP[code];
  react?.(metadata);
  return react !== undefined;
}

/** Shows a general error after a moment, unless a better one was shown or another call has been started. */
function dismissWithErrorFeedback(handled: boolean): void {
  if (handled) return;
  const { callAttemptId } = useCallStore.getState();
  setTimeout(() => {
    if (useCallStore.getState().callAttemptId === callAttemptId) showGenericCallError();
  }, ERROR_FEEDBACK_DELAY_MS);
}

function logFailure(error: unknown, kind: CallKind | undefined): void {
  const isPreflight = error instanceof CallValidationError && !(error instanceof FailedToStartCallError);
  if (isPreflight && PREFLIGHT_BLOCKERS.has(error.code)) {
    logger.warn("[startCall] preflight blocked", { kind, code: error.code });
  } else {
    logger.error("[startCall] failed", { kind, error });
  }
}

/** Shows why there is no call. `attempt` is missing if the line refuses a call that the app didn't start. */
export function reportStartFailure(
  error: unknown,
  attempt: PendingOutgoingCallContext | undefined,
  isValidated = true,
): void {
  logFailure(error, attempt?.callKind);
  const handled = dispatchErrorUi(error, attempt);
  callActions.clearCallErrorRetryContext();
  if (isValidated) dismissWithErrorFeedback(handled);
  else if (!handled) showGenericCallError();
  // The contact's page then suggests what else to try.
  const isRefused = error instanceof FailedToStartCallError;
  if (isRefused && attempt?.callKind === CallKind.Relay && attempt.originScreen === "contact-detail")
    promotionsActions.contacts.showCallFailedPromotion();
}
