import type { ConsentFormName } from "#/src/api/compliance-rules";
import type { CallError, CallResult } from "#/src/platform/rtc/contract";
import { ValidationErrorCode } from "./types";

/** For the logs: what the user sees is decided by the code. */
const MESSAGES: Partial<Record<ValidationErrorCode, string>> = {
  [ValidationErrorCode.NAME_NOT_VALID]: "User has not validated their name",
  [ValidationErrorCode.EMERGENCY_NUMBER]: "Emergency number, showing emergency location drawer",
  [ValidationErrorCode.USER_NOT_FOUND]: "Unable to retrieve user data from cache",
  [ValidationErrorCode.CONSENT_NOT_SIGNED]: "User has not signed the consent",
  [ValidationErrorCode.FAILED_TO_START_CALL]: "Failed to start call from native",
  [ValidationErrorCode.ANONYMOUS_NUMBER]: "Anonymous number",
  [ValidationErrorCode.AUTH_TOKEN_MISSING]: "No auth token — user may not be authenticated",
  [ValidationErrorCode.PhoneNumberRejected]: "This phone number cannot be called",
  [ValidationErrorCode.NoQuendoNumber]: "Unable to place call",
  [ValidationErrorCode.MicrophonePermissionDenied]: "Microphone permission denied",
  [ValidationErrorCode.NetworkError]: "No network connection",
  [ValidationErrorCode.InvalidPhoneNumber]: "Phone number is not valid",
};

export interface CallErrorMetadata {
  dialedNumber?: string;
  unsignedConsent?: string;
  [detail: string]: unknown;
}

export class CallValidationError extends Error {
  override readonly name = "CallValidationError";

  constructor(
    readonly code: ValidationErrorCode,
    readonly metadata?: CallErrorMetadata,
  ) {
    super(MESSAGES[code] ?? "An error occurred");
  }
}

export class UserNotFoundValidationError extends CallValidationError {
  constructor() {
    super(ValidationErrorCode.USER_NOT_FOUND);
  }
}

export class ConsentNotSignedValidationError extends CallValidationError {
  constructor(metadata: { unsignedConsent: ConsentFormName; serviceType: string }) {
    super(ValidationErrorCode.CONSENT_NOT_SIGNED, metadata);
  }
}

export class NameNotValidValidationError extends CallValidationError {
  constructor(metadata: { isEmergencyNum: boolean; isNameValid: boolean }) {
    super(ValidationErrorCode.NAME_NOT_VALID, metadata);
  }
}

export class EmergencyNumberValidationError extends CallValidationError {
  constructor(dialedNumber: string) {
    super(ValidationErrorCode.EMERGENCY_NUMBER, { isEmergencyNum: true, dialedNumber });
  }
}

export class AnonymousNumberValidationError extends CallValidationError {
  constructor(number: string) {
    super(ValidationErrorCode.ANONYMOUS_NUMBER, { number });
  }
}

export class MicrophonePermissionValidationError extends CallValidationError {
  constructor() {
    super(ValidationErrorCode.MicrophonePermissionDenied);
  }
}

export class InvalidPhoneNumberValidationError extends CallValidationError {
  constructor(number: string) {
    super(ValidationErrorCode.InvalidPhoneNumber, { number });
  }
}

export class AuthTokenMissingValidationError extends CallValidationError {
  constructor() {
    super(ValidationErrorCode.AUTH_TOKEN_MISSING);
  }
}

/** The line refused to start the call. */
export class FailedToStartCallError extends CallValidationError {
  constructor(error: CallError, callId = "") {
    super(error, { error, callId });
  }
}

/** The line refused to end the call. */
export class MavuRtcError extends Error {
  override readonly name = "MavuRtcError";

  constructor(readonly result: CallResult) {
    super(`MavuRtc call result error: ${result.error}`);
  }
}
