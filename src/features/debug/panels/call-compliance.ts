/*
 * Logs whether a call would be held up by an unsigned consent, and what that answer rests on. User
 * and signatures are loaded together, a check without side effects turns them into a result, and
 * the log sets the result beside its inputs and a few rules worked out separately. Nothing here
 * stops a call.
 */
import {
  type ComplianceSignatureMap,
  type ConsentFormName,
  getFirstUnsignedConsent,
  getUnsignedRequiredConsentForService,
  isDemoAccount,
  isFccCountry,
} from "#/src/api/compliance-rules";
import { ensureComplianceSignatures, ensureFirstUnsignedConsent } from "#/src/api/queries/compliance";
import { ensureUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";

/**
 * The blocker exists only where ok is false, so ok has to be tested before formName can be read.
 */
type Result =
  { ok: true } | { ok: false; blocker: { code: "consent_not_signed"; formName: ConsentFormName } };

interface CallCompliance {
  user: Pick<User, "country_code" | "required_consents" | "service_type">;
  identity: User["settings"]["identity"];
  signatures: ComplianceSignatureMap;
}

/** Whether a call would be held up for a consent. */
function checkCallCompliance({ user, identity, signatures }: CallCompliance): Result {
  const formName = getUnsignedRequiredConsentForService({
    countryCode: user.country_code,
    identity,
    requiredConsents: user.required_consents ?? [],
    serviceType: user.service_type,
    signatures,
  });
  // No form name means that no required consent is unsigned, and the call may go on.
  return formName ? { ok: false, blocker: { code: "consent_not_signed", formName } } : { ok: true };
}

const readInputs = async () => {
  // Both loads start together; if one fails, the whole read fails and nothing is logged.
  const [user, signatures] = await Promise.all([ensureUser(), ensureComplianceSignatures()]);
  return { user, identity: user.settings.identity, signatures };
};

const checkCallComplianceFromCache = async (): Promise<Result> => checkCallCompliance(await readInputs());

const logger = getLogger("compliance.debug");

export async function logFirstUnsignedConsent(): Promise<void> {
  logger.info("first unsigned consent", { firstUnsigned: await ensureFirstUnsignedConsent() });
}

export async function logCallCompliance(): Promise<void> {
  const { user, identity, signatures } = await readInputs();
  // signed_consent is logged for comparison but isn't handed to the check.
  const { country_code, service_type, signed_consent, required_consents } = user;
  // The result comes from a read of its own, while inputs and shortCircuits use the values read
  // above.
  logger.info("pre-call compliance check", {
    result: await checkCallComplianceFromCache(),
    inputs: { country_code, identity, service_type, signed_consent, required_consents, signatures },
    shortCircuits: {
      nonFccCountry: !isFccCountry(country_code),
      demoAccount: isDemoAccount(identity),
      firstUnsigned: getFirstUnsignedConsent(required_consents ?? [], signatures),
    },
  });
}
