import { withTimeout } from "#/packages/core/with-timeout";
import {
  type ConsentFormName,
  ensureComplianceSignatures,
  getComplianceSignaturesFromCache,
  getUnsignedRequiredConsentForService,
} from "#/src/api/queries/compliance";
import { ensureUser, FALLBACK_COUNTRY_CODE, refetchUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { MavuContactsModule } from "#/src/platform/contacts";
import { isAllowed, permissionsActions, usePermissionsStore } from "#/src/services/permissions";
import { isEmergencyNumber, isEmergencyOrigin } from "./emergency-number";
import {
  AnonymousNumberValidationError,
  ConsentNotSignedValidationError,
  EmergencyNumberValidationError,
  InvalidPhoneNumberValidationError,
  MicrophonePermissionValidationError,
  NameNotValidValidationError,
  UserNotFoundValidationError,
} from "./errors";
import { CallKind } from "./types";

/** How long a call waits for the user's record, before the user is told that the service can't be reached. */
const USER_TIMEOUT_MS = 10_000;
/** Short, since a 911 call must not be held up by the check for a signed consent. */
const EMERGENCY_CONSENT_TIMEOUT_MS = 2_000;

const logger = getLogger("call-validators");

const countryOf = (user: User) => user.country_code || FALLBACK_COUNTRY_CODE;

async function checkMicrophone(): Promise<void> {
  let status = usePermissionsStore.getState().statuses.microphone;
  if (status === "denied") status = await permissionsActions.request("microphone");
  if (!isAllowed(status)) throw new MicrophonePermissionValidationError();
}

async function getUnsignedConsentForService(
  user: User,
  isEmergency: boolean,
): Promise<ConsentFormName | null> {
  const facts = {
    countryCode: countryOf(user),
    identity: user.settings?.identity,
    requiredConsents: user.required_consents ?? [],
    serviceType: user.service_type,
  };
  const needsConsent = getUnsignedRequiredConsentForService({ ...facts, signatures: {} }) !== null;
  if (!needsConsent) return null;
  let signatures = getComplianceSignaturesFromCache();
  if (!signatures) {
    logger.warn("[validateCall] compliance signatures cache miss; fetching");
    const fetched = ensureComplianceSignatures();
    try {
      signatures = await (isEmergency
        ? withTimeout(fetched, EMERGENCY_CONSENT_TIMEOUT_MS, "consents not read in time")
        : fetched);
    } catch (error) {
      if (!isEmergency) throw error;
      logger.warn("[validateCall] emergency call goes on with its consent unread", { error });
      return null;
    }
  }
  return getUnsignedRequiredConsentForService({ ...facts, signatures });
}

/** 211 to 811, which the rules for ordinary numbers don't know. */
function isServiceCode(number: string, callingCode: string | undefined): boolean {
  return callingCode?.replace(/^\+/, "") === "1" && /^[2-8]11$/.test(number.trim().replace(/^\+1/, ""));
}

async function loadUser(): Promise<User> {
  const user = await withTimeout(ensureUser(), USER_TIMEOUT_MS, "user not read in time").catch(
    () => undefined,
  );
  if (user) return user;
  // Begins a new fetch, so that the next try doesn't wait for an answer that got lost.
  void refetchUser();
  throw new UserNotFoundValidationError();
}

/** Rejects with the first reason why this call must not be placed. */
export async function validateCall(callKind: CallKind, number: string, originScreen?: string): Promise<void> {
  await checkMicrophone();
  if (callKind === CallKind.Demo) {
    await loadUser();
    return;
  }
  if (number.trim().toLowerCase() === "anonymous") throw new AnonymousNumberValidationError(number);

  const user = await loadUser();
  const isEmergencyNum = isEmergencyNumber(number, countryOf(user), user.calling_code);
  const unsignedConsent = await getUnsignedConsentForService(user, isEmergencyNum);
  if (unsignedConsent) {
    throw new ConsentNotSignedValidationError({ unsignedConsent, serviceType: user.service_type });
  }
  if (isEmergencyNum) {
    if (!isEmergencyOrigin(originScreen)) throw new EmergencyNumberValidationError(number);
    return;
  }
  if (user.is_name_valid === false)
    throw new NameNotValidValidationError({ isEmergencyNum, isNameValid: false });
  if (!isServiceCode(number, user.calling_code) && !MavuContactsModule.isValid(number, countryOf(user))) {
    throw new InvalidPhoneNumberValidationError(number);
  }
}
