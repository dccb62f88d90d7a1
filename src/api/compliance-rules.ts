/*
 * Works out which consent form a user still has to sign. The backend's forms become a map from
 * name to id, and that map turns consent records, which know only ids, into signatures by form
 * name. The remaining functions compare the required names with those signatures, and the check
 * for a service also looks at country and identity. Nothing is stored between calls, so the answer
 * depends on the arguments alone.
 */
import { Identity, ServiceType } from "./enums";
import type { ComplianceConsent, ComplianceForms, FormId } from "./types";

export const FormName = {
  IP_CTS: "IP CTS",
  IP_RELAY: "IP Relay",
  IP_RELAY_PORTING_REQUEST: "IP Relay Porting Request",
  NON_CHARGEABLE: "Non Chargeable",
} as const;
export type FormName = (typeof FormName)[keyof typeof FormName];

/** The forms by which a user consents to a service. */
export type ConsentFormName = typeof FormName.IP_CTS | typeof FormName.IP_RELAY;

/**
 * False for the porting request and the non-chargeable form, though both are in `FormName`.
 */
export const isConsentFormName = (name: string): name is ConsentFormName =>
  name === FormName.IP_CTS || name === FormName.IP_RELAY;

/** By form name, in the order of the backend's list. */
export type ComplianceFormIds = Record<string, FormId>;

export interface ComplianceSignature {
  signed: true;
  signatureName?: string;
  signDate: Date;
}

/** By form name; a form that isn't in it is unsigned. */
export type ComplianceSignatureMap = Partial<Record<string, ComplianceSignature>>;

/**
 * When two forms share a name, the id of the later one is kept.
 */
export const transformFormsToFormIds = (forms: ComplianceForms["forms"]): ComplianceFormIds =>
  Object.fromEntries(forms.map(({ name, id }) => [name, id]));

/** The latest record of a form decides, so a withdrawal undoes the signature before it. */
function latestConsents(consents: readonly ComplianceConsent[]): ComplianceConsent[] {
  const latest = new Map<FormId, ComplianceConsent>();
  for (const consent of consents) {
    const known = latest.get(consent.form_id);
    // Records may come in any order: one signed at 10:00 and one withdrawn at 11:00 leave the
    // withdrawal either way. At equal times the one further down the list wins.
    const isOlder = known && Date.parse(consent.created_at) < Date.parse(known.created_at);
    if (!isOlder) latest.set(consent.form_id, consent);
  }
  return [...latest.values()];
}

export function transformConsentsToSignatures(
  consents: readonly ComplianceConsent[],
  formIds: ComplianceFormIds,
): ComplianceSignatureMap {
  // The map turned round, from id to name, for looking up each record.
  const names = new Map(Object.entries(formIds).map(([name, id]) => [id, name]));
  const signatures: ComplianceSignatureMap = {};
  // Reduced to the latest records before withdrawals are dropped; the other way round, an older
  // signature would count again after its withdrawal.
  for (const { form_id, withdrew, signature_name, created_at } of latestConsents(consents)) {
    const name = names.get(form_id);
    // A record of a form that isn't in `formIds` is passed over.
    if (!name || withdrew) continue;
    signatures[name] = {
      signed: true,
      ...(signature_name != null && { signatureName: signature_name }),
      signDate: new Date(created_at),
    };
  }
  return signatures;
}

/**
 * The code is trimmed and put in capitals first, so " pr " matches "PR"; the lists must therefore
 * be in capitals. Null and undefined become an empty text, which is in none of the lists below.
 */
const countryTest =
  (countries: readonly string[]) =>
  (code: string | null | undefined): boolean =>
    countries.includes((code ?? "").trim().toUpperCase());

const FCC_COUNTRIES = ["US", "PR"] as const;
const E911_COUNTRIES = ["US", "PR", "CA"] as const;
const SUPPORTED_SERVICE_COUNTRIES = ["US", "PR", "CA", "IL"] as const;

export const isFccCountry = countryTest(FCC_COUNTRIES);
export const isE911Country = countryTest(E911_COUNTRIES);
export const isSupportedServiceCountry = countryTest(SUPPORTED_SERVICE_COUNTRIES);

const SERVICE_FORMS: Partial<Record<string, ConsentFormName>> = {
  [ServiceType.IP_CTS]: FormName.IP_CTS,
  [ServiceType.IP_RELAY]: FormName.IP_RELAY,
};

export const getConsentFormNameForServiceType = (serviceType: string): ConsentFormName | undefined =>
  SERVICE_FORMS[serviceType];

export const isDemoAccount = (identity: string | null | undefined): boolean =>
  identity === Identity.DEMO_ACCOUNT;

/**
 * The order of `required` decides, and names that aren't consent forms are skipped: with "Non
 * Chargeable", "IP Relay" and "IP CTS" required and "IP Relay" signed, the answer is "IP CTS".
 */
export const getFirstUnsignedConsent = (
  required: readonly string[],
  signatures: ComplianceSignatureMap,
): ConsentFormName | null =>
  required.filter(isConsentFormName).find((name) => !signatures[name]?.signed) ?? null;

/**
 * Null has two meanings here: the form isn't required, or it is already signed.
 */
export const getUnsignedRequiredConsent = <Name extends string>(
  required: readonly string[],
  signatures: ComplianceSignatureMap,
  name: Name,
): Name | null => (required.includes(name) && !signatures[name]?.signed ? name : null);

interface ServiceConsentFacts {
  countryCode: string | null | undefined;
  identity: string | null | undefined;
  requiredConsents: readonly string[];
  serviceType: string;
  signatures: ComplianceSignatureMap;
}

/** The form of the user's service, when the rules of their country ask for it and it isn't signed. */
export function getUnsignedRequiredConsentForService({
  countryCode,
  identity,
  requiredConsents,
  serviceType,
  signatures,
}: ServiceConsentFacts): ConsentFormName | null {
  const form = getConsentFormNameForServiceType(serviceType);
  // Any one of these ends the check before signatures are looked at. An unsigned, required "IP
  // CTS" is returned for "PR", but "CA" gives null.
  if (!form || !isFccCountry(countryCode) || isDemoAccount(identity)) return null;
  return getUnsignedRequiredConsent(requiredConsents, signatures, form);
}
