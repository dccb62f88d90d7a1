/*
 * Turns the server's user record into the part of the onboarding context that it can vouch for. A
 * revoked number selects one of two fixed results; otherwise each answer is checked and translated
 * on its own, and unusable ones are dropped without affecting the rest. The country code is added
 * last and applies in all cases. Whether a field is missing or empty matters throughout: a missing
 * one says that nothing is known, an empty one is a value in its own right.
 */
import { FormName } from "#/src/api/compliance-rules";
import { isRevokedNumber } from "#/src/api/revoked-number";
import type { User } from "#/src/api/types";
import type { AddressCandidate } from "#/src/features/address";
import { hasEmailForm } from "#/src/foundation/email";
import { birthdayFromServer } from "./birthday";
import type { CommunicationPreference, HearingDevice, OnboardingServerContext, RelayVoice } from "./types";

/** The server's names for the answers, and the app's own. */
const HEARING_DEVICES: Partial<Record<string, HearingDevice>> = {
  "hearing-aids": "hearingAids",
  "cochlear-implants": "cochlearImplants",
  both: "both",
  none: "none",
};
const COMMUNICATION_PREFERENCES: readonly CommunicationPreference[] = ["speaking", "typing"];
const VOICES: readonly RelayVoice[] = ["feminine", "masculine", "neutral"];
/**
 * Typed as `unknown[]` so that `includes` accepts whatever the server sent. All three values lead
 * to the account type "myself"; another one, such as "demo-account", leaves the account type out.
 */
const IDENTITIES_OF_OWN_ACCOUNTS: readonly unknown[] = ["deaf", "hard-of-hearing", "hearing"];

interface ResumeOptions {
  /** "restart", used after a sign-in: a user whose number was revoked starts over, without the phone's progress. */
  revokedNumberMode?: "restart";
}

/** The user's answers that the server knows. Values that the app can't use are left out. */
export function deriveResumeContext(
  user: User,
  { revokedNumberMode }: ResumeOptions = {},
): OnboardingServerContext {
  // " us" becomes "US". Null, blank text or a value that isn't text gives undefined, and then the
  // result gets no `countryCode` key.
  const countryCode = textOf(user.country_code)?.toUpperCase();
  // The revoked case is decided before any answer is read, so nothing from the old record except
  // the country code gets into the result.
  const derived = !isRevokedNumber(user.quendo_number)
    ? deriveAnswers(user)
    : revokedNumberMode === "restart"
      ? RESTART
      : RESUME_REVOKED;
  // Without a country code, a revoked user's result is the shared constant itself and not a copy,
  // so callers must not change it.
  return countryCode ? { ...derived, countryCode } : derived;
}

/**
 * Names no answers at all, so it has nothing with which to overwrite a stored name or address.
 * Only the assigned number is emptied.
 */
const RESUME_REVOKED: OnboardingServerContext = {
  authEntryCompleted: true,
  revokedReEnrollmentResume: true,
  assignedNumber: "",
};

/**
 * Each answer is listed with an explicit empty value, because a field that is left out says
 * nothing about the stored one. A new piece of progress in the context has to be added here too if
 * a restart should clear it.
 */
const RESTART: OnboardingServerContext = {
  authEntryCompleted: true,
  name: "",
  email: "",
  accountType: null,
  communicationPreference: null,
  hearingDevice: null,
  voice: null,
  identityIntroAcknowledged: false,
  birthday: "",
  address: null,
  ssnSubmitted: false,
  ipCtsConsented: false,
  ipRelayConsented: false,
  completedConsentRoute: null,
  resumeCheckpoint: null,
  revokedReEnrollmentActive: true,
  contactsPermissionResult: null,
  skippedContactsPermissionStep: false,
  attPermissionResult: null,
  assignedNumber: "",
};

function deriveAnswers(user: User): OnboardingServerContext {
  const { settings } = user;
  // The flag must be exactly true: if it is missing or null, the email is dropped even when its
  // form is correct.
  const email = user.is_email_valid === true ? textOf(user.email) : undefined;
  const communicationPreference = oneOf(COMMUNICATION_PREFERENCES, settings?.communication_preference);
  // Anything other than a list counts as no required consents, which also keeps `includes` below
  // from searching inside a string.
  const required: readonly string[] = Array.isArray(user.required_consents) ? user.required_consents : [];

  // A consent is open only if the user's own service requires it. With "speaking" and ["IP CTS"],
  // `ipCtsConsented` is false and `ipRelayConsented` true; with no preference both are true. For
  // the SSN any text that isn't blank counts as submitted, and its content is not passed on. A
  // missing number becomes "" and not undefined, so `assignedNumber` is in the result either way.
  return withoutAbsent({
    authEntryCompleted: true,
    ssnSubmitted: textOf(user.ssn) !== undefined,
    ipCtsConsented: communicationPreference !== "speaking" || !required.includes(FormName.IP_CTS),
    ipRelayConsented: communicationPreference !== "typing" || !required.includes(FormName.IP_RELAY),
    email: email && hasEmailForm(email) ? email : undefined,
    name: user.is_name_valid === true ? textOf(user.name) : undefined,
    accountType: IDENTITIES_OF_OWN_ACCOUNTS.includes(settings?.identity) ? ("myself" as const) : undefined,
    communicationPreference,
    hearingDevice: HEARING_DEVICES[settings?.hearing_device_preference],
    voice: oneOf(VOICES, settings?.voice_gender),
    birthday: birthdayFromServer(user.date_of_birth),
    address: deriveAddress(user.address),
    assignedNumber: textOf(user.quendo_number) ?? "",
  });
}

function deriveAddress(address: User["address"]): AddressCandidate | undefined {
  // A missing address ends up as undefined, and `withoutAbsent` then removes the field.
  if (!address) return;
  const texts = {
    formatted: address.formatted_address,
    streetNumber: address.house_number,
    streetName: address.street_name,
    city: address.city,
    state: address.state,
    zip: address.zip_code,
    country: address.country,
  };
  const { latitude, longitude } = address;
  // An address is taken whole or not at all: one blank part, such as a zip code of " ", rejects
  // it. `Number.isFinite` doesn't convert, so the text "39.8" fails as well as NaN. Trimming is
  // only for this check; the texts are kept as they came.
  const isComplete =
    Object.values(texts).every((text) => typeof text === "string" && text.trim() !== "") &&
    Number.isFinite(latitude) &&
    Number.isFinite(longitude);
  // The apartment is the one part that may be missing, and it then becomes "".
  return isComplete ? { ...texts, latitude, longitude, apt: address.apt ?? "" } : undefined;
}

/**
 * Trimmed text, or undefined for blank text and for values of other types. The `||` turns both ""
 * and false into undefined.
 */
const textOf = (value: unknown): string | undefined =>
  (typeof value === "string" && value.trim()) || undefined;

/**
 * Returns the list's own entry rather than the input, which gives the result the narrow type
 * without a cast. An unknown value gives undefined.
 */
const oneOf = <T extends string>(values: readonly T[], value: unknown): T | undefined =>
  values.find((candidate) => candidate === value);

/**
 * `Object.fromEntries` loses the types of the keys, so this type restores them for the cast below.
 * It makes each key optional and takes undefined out of its values, as the filter does at run
 * time. Null, false and "" pass the filter and stay.
 */
type Present<T> = { [Key in keyof T]?: Exclude<T[Key], undefined> };

/** Removes fields that are undefined, since a field counts as known as soon as it exists. */
const withoutAbsent = <T extends object>(record: T) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Present<T>;
