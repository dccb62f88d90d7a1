import { t } from "@lingui/core/macro";
import { type Href, router } from "expo-router";
import { isConsentFormName } from "#/src/api/compliance-rules";
import { toast } from "#/src/design-system/toast";
import type { CallErrorMetadata } from "./errors";
import { ValidationErrorCode } from "./types";

/** These show the call-error screen; the others that have a reaction of their own are below. */
export const CALL_START_FAILURE_SCREEN_ERRORS: ReadonlySet<ValidationErrorCode> = new Set([
  ValidationErrorCode.AUTH_TOKEN_MISSING,
  ValidationErrorCode.USER_NOT_FOUND,
  ValidationErrorCode.AgentUnavailable,
  ValidationErrorCode.AuthenticationFailed,
  ValidationErrorCode.CallKitError,
  ValidationErrorCode.CallNotConnected,
  ValidationErrorCode.InvalidPhoneNumber,
  ValidationErrorCode.NetworkError,
  ValidationErrorCode.NoQuendoNumber,
  ValidationErrorCode.PhoneNumberRejected,
  ValidationErrorCode.PrepareRoomError,
  ValidationErrorCode.RateLimited,
  ValidationErrorCode.RpcReturnedError,
  ValidationErrorCode.ServiceUnavailable,
]);

const open = (href: Href) => router.navigate(href);

type Reaction = (metadata?: CallErrorMetadata) => void;

export const ERROR_TO_UI_HANDLER_MAP: Partial<Record<ValidationErrorCode, Reaction>> = {
  [ValidationErrorCode.NAME_NOT_VALID]: () =>
    void toast.error(t`Please validate your full name before making calls.`),
  [ValidationErrorCode.EMERGENCY_NUMBER]: (metadata) =>
    open({
      pathname: "/emergency-location",
      params: { dialedNumber: String(metadata?.dialedNumber ?? "") },
    }),
  [ValidationErrorCode.ANONYMOUS_NUMBER]: () => void toast.error(t`Can't call anonymous numbers.`),
  [ValidationErrorCode.CONSENT_NOT_SIGNED]: (metadata) => {
    const form = metadata?.unsignedConsent;
    if (form && isConsentFormName(form)) {
      open({ pathname: "/compliance/sign-content", params: { targetForm: form, source: "before-call" } });
    }
  },
  [ValidationErrorCode.MicrophonePermissionDenied]: () => open("/microphone-permission"),
};

export const showGenericCallError = (): void =>
  void toast.error(t`Couldn't start the call. Please try again.`);
