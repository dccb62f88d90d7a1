import { CallEndReason } from "#/src/platform/rtc/contract";
import {
  type CallErrorReason,
  type CallErrorRetryContext,
  type CallErrorScreenState,
  ValidationErrorCode,
} from "./types";

/** What the call-error screen tells; "connection_failed_support" stands for every technical failure. */
export type CallErrorPresentationKey =
  "connection_failed" | "call_failed" | "no_answer" | "connection_failed_support";

const KEYS_BY_CODE: Partial<Record<ValidationErrorCode, CallErrorPresentationKey>> = {
  [ValidationErrorCode.NetworkError]: "connection_failed",
  [ValidationErrorCode.InvalidPhoneNumber]: "call_failed",
  [ValidationErrorCode.PhoneNumberRejected]: "call_failed",
};

const KEYS_BY_END_REASON: Partial<Record<CallEndReason, CallErrorPresentationKey>> = {
  [CallEndReason.Network]: "connection_failed",
  [CallEndReason.Timeout]: "no_answer",
};

export function getCallErrorPresentationKey(reason: CallErrorReason): CallErrorPresentationKey {
  const key = reason.type === "code" ? KEYS_BY_CODE[reason.code] : KEYS_BY_END_REASON[reason.endReason];
  return key ?? "connection_failed_support";
}

export const isGenericTechnicalCallErrorReason = (reason: CallErrorReason): boolean =>
  getCallErrorPresentationKey(reason) === "connection_failed_support";

/** Handed on by "Call again", so that technical failures in a row are counted. */
export const buildCallErrorRetryContext = ({
  callKind,
  otherSideNumber,
  reason,
  genericTechnicalFailureAttempts = 1,
}: CallErrorScreenState): CallErrorRetryContext | null =>
  isGenericTechnicalCallErrorReason(reason)
    ? { callKind, otherSideNumber, genericTechnicalFailureAttempts }
    : null;
