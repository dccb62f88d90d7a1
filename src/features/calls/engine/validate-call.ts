import { withTimeout } from "#/packages/core/with-timeout";
import {
  type ConsentFormName,
  ensureComplianceSignatures,
  getComplianceSignaturesFromCache,
  getUnsignedRequiredConsentForService,
} from "#/src/api/queries/compliance";
import { ensureUser, FALLBACK_COUNTRY_CODE } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { MavuContactsModule } from "#/src/platform/contacts";
import { permissionsActions, usePermissionsStore } from "#/src/services/permissions";
import { isEmergencyNumber } from "./emergency-number";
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

export const ValidationStep = {
  MicPermission: "mic_permission",
  MicPermissionAndroid: "mic_permission_android",
  AnonymousNumber: "anonymous_number",
  UserExists: "user_exists",
  Consent: "consent",
  DetectEmergency: "detect_emergency",
  NameValidation: "name_validation",
  PhoneValidity: "phone_validity",
  EmergencyThrow: "emergency_throw",
} as const;
export type ValidationStep = (typeof ValidationStep)[keyof typeof ValidationStep];

interface ValidationContext {
  number: string;
  originScreen?: string;
  isEmergencyNum: boolean;
  user?: User;
}

interface StepDefinition {
  requires?: readonly ValidationStep[];
  check(context: ValidationContext): Promise<void> | void;
}

/** Somebody who wants to call waits no longer than this to hear that the service can't be reached. */
const USER_TIMEOUT_MS = 10_000;
/** Help isn't kept waiting for paperwork. */
const EMERGENCY_CONSENT_TIMEOUT_MS = 2_000;

/** From these screens the user calls for help knowing which address is sent. */
const EMERGENCY_ORIGINS: readonly (string | undefined)[] = ["emergency-location-drawer", "call-ended"];

const logger = getLogger("call-validators");

function requireUser({ user }: ValidationContext): User {
  if (!user) throw new Error("Validation step accessed ctx.user before UserExists ran");
  return user;
}

const countryOf = (user: User) => user.country_code || FALLBACK_COUNTRY_CODE;

const isEmergencyCall = (number: string, user: User) =>
  isEmergencyNumber(number, countryOf(user), user.calling_code);

async function checkMicrophone(): Promise<void> {
  let status = usePermissionsStore.getState().statuses.microphone;
  if (status === "denied") status = await permissionsActions.request("microphone");
  if (status !== "granted" && status !== "limited") throw new MicrophonePermissionValidationError();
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

const STEPS: Record<ValidationStep, StepDefinition> = {
  mic_permission: { check: checkMicrophone },
  mic_permission_android: { check: checkMicrophone },
  anonymous_number: {
    check({ number }) {
      if (number.trim().toLowerCase() === "anonymous") throw new AnonymousNumberValidationError(number);
    },
  },
  user_exists: {
    async check(context) {
      const user = await withTimeout(ensureUser(), USER_TIMEOUT_MS, "user not read in time").catch(
        () => undefined,
      );
      if (!user) throw new UserNotFoundValidationError();
      context.user = user;
    },
  },
  consent: {
    requires: ["user_exists"],
    async check(context) {
      const user = requireUser(context);
      const isEmergency = isEmergencyCall(context.number, user);
      const unsignedConsent = await getUnsignedConsentForService(user, isEmergency);
      if (unsignedConsent) {
        throw new ConsentNotSignedValidationError({ unsignedConsent, serviceType: user.service_type });
      }
    },
  },
  detect_emergency: {
    requires: ["user_exists"],
    check(context) {
      context.isEmergencyNum = isEmergencyCall(context.number, requireUser(context));
    },
  },
  name_validation: {
    requires: ["user_exists", "detect_emergency"],
    check(context) {
      const { isEmergencyNum } = context;
      if (!isEmergencyNum && requireUser(context).is_name_valid === false) {
        throw new NameNotValidValidationError({ isEmergencyNum, isNameValid: false });
      }
    },
  },
  phone_validity: {
    requires: ["user_exists", "detect_emergency"],
    check(context) {
      const { number, isEmergencyNum } = context;
      const user = requireUser(context);
      if (isEmergencyNum || isServiceCode(number, user.calling_code)) return;
      if (!MavuContactsModule.isValid(number, countryOf(user))) {
        throw new InvalidPhoneNumberValidationError(number);
      }
    },
  },
  emergency_throw: {
    requires: ["detect_emergency"],
    check({ number, isEmergencyNum, originScreen }) {
      if (isEmergencyNum && !EMERGENCY_ORIGINS.includes(originScreen)) {
        throw new EmergencyNumberValidationError(number);
      }
    },
  },
};

const STEPS_BY_KIND: Record<CallKind, readonly ValidationStep[]> = {
  [CallKind.Relay]: [
    "mic_permission",
    "anonymous_number",
    "user_exists",
    "consent",
    "detect_emergency",
    "name_validation",
    "phone_validity",
    "emergency_throw",
  ],
  [CallKind.Demo]: ["mic_permission_android", "user_exists"],
};

export function assertValidConfig(callKind: CallKind, steps: readonly ValidationStep[]): void {
  for (const [place, step] of steps.entries()) {
    const missing = STEPS[step].requires?.find((required) => !steps.slice(0, place).includes(required));
    if (missing) {
      throw new Error(
        `Invalid validation config for "${callKind}": step "${step}" requires "${missing}" to run first`,
      );
    }
  }
}

for (const callKind of Object.values(CallKind)) assertValidConfig(callKind, STEPS_BY_KIND[callKind]);

/** Rejects with the first reason why this call must not be placed. */
export async function validateCall(callKind: CallKind, number: string, originScreen?: string): Promise<void> {
  const context: ValidationContext = { number, originScreen, isEmergencyNum: false };
  for (const step of STEPS_BY_KIND[callKind]) await STEPS[step].check(context);
}
