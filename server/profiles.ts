import { getCountryCallingCode, isSupportedCountry } from "libphonenumber-js/max";
import type { CarrierInfo, User, UserAddress, UserSettings } from "#/src/api/types";
import type { Db } from "./database";
import { MOST_ITEMS, Refusal } from "./refusal";

/** What the service holds of a user; JSON columns are read through the functions below. */
export interface Profile {
  id: string;
  auth_id: string;
  personal_number: string;
  country_code: string;
  quendo_number: string;
  name: string;
  is_name_valid: number;
  email: string;
  is_email_valid: number;
  date_of_birth: string;
  ssn: string;
  suspended: number;
  suspension_reason: string;
  bypass_block: number;
  settings: string;
  address: string | null;
  location: string | null;
  carriers: string;
  campaign: string;
}

/** The ids never change, since stored consents name their forms by them. */
export const FORMS = [
  { id: "form-ip-cts", name: "IP CTS" },
  { id: "form-ip-relay", name: "IP Relay" },
  { id: "form-ip-relay-porting", name: "IP Relay Porting Request" },
  { id: "form-non-chargeable", name: "Non Chargeable" },
] as const;

const COUNTRIES_WITH_CONSENTS = ["US", "PR"];
export const SERVED_COUNTRIES = ["US", "PR", "CA", "IL"];

export type StoredSettings = { [Name in keyof UserSettings]: UserSettings[Name] | null };

/** Answers a new user has not given yet are null, not guessed. */
const UNANSWERED: StoredSettings = {
  communication_preference: null,
  hearing_device_preference: null,
  voice_gender: null,
  identity: null,
  used_ip_relay: null,
  call_forwarding_ended_at: null,
  call_forwarding_enabled: false,
  speech_to_text: "en-US",
  text_to_speech: "en-US",
  send_msg_on_return: false,
  show_profanities: true,
  block_spam_calls: false,
  transcribe_quendo_side: false,
  personal_dictionary: [],
  verified_caller_id_enabled: false,
  voicemail_greeting: "",
};

export function findProfile(db: Db, id: string): Profile | undefined {
  return db.prepare<[string], Profile>("SELECT * FROM profile WHERE id = ?").get(id);
}

export function findProfileByAuthId(db: Db, authId: string): Profile | undefined {
  return db.prepare<[string], Profile>("SELECT * FROM profile WHERE auth_id = ?").get(authId);
}

export function findProfileByNumber(db: Db, number: string): Profile | undefined {
  return db
    .prepare<[string, string], Profile>(
      "SELECT * FROM profile WHERE personal_number = ? OR quendo_number = ?",
    )
    .get(number, number);
}

/** Writes the named columns; the names come from this code, never from a request. */
export function updateProfile(db: Db, id: string, columns: Partial<Omit<Profile, "id" | "auth_id">>): void {
  const names = Object.keys(columns);
  if (names.length === 0) return;
  db.prepare(`UPDATE profile SET ${names.map((name) => `${name} = @${name}`).join(", ")} WHERE id = @id`).run(
    {
      ...columns,
      id,
    },
  );
}

/** Call this after adding to a user's list, in the same transaction: refusing then also undoes the addition. */
export function expectRoom(db: Db, table: "contact" | "blocked_number", id: string): void {
  const rows = db.prepare<[string], number>(`SELECT count(*) FROM ${table} WHERE profile_id = ?`).pluck();
  if ((rows.get(id) ?? 0) > MOST_ITEMS) throw new Refusal(400, "too_many_error");
}

export function settingsOf(profile: Profile): StoredSettings {
  return { ...UNANSWERED, ...(JSON.parse(profile.settings) as StoredSettings) };
}

export function addressOf(profile: Profile): UserAddress | null {
  return profile.address ? (JSON.parse(profile.address) as UserAddress) : null;
}

export function carriersOf(profile: Profile): CarrierInfo[] {
  return JSON.parse(profile.carriers) as CarrierInfo[];
}

function serviceTypeOf(profile: Profile): User["service_type"] {
  if (!COUNTRIES_WITH_CONSENTS.includes(profile.country_code)) return "not_chargeable";
  return settingsOf(profile).communication_preference === "typing" ? "ip_relay" : "ip_cts";
}

function signedFormNames(db: Db, profileId: string): string[] {
  const ids = db
    .prepare<[string], string>("SELECT form_id FROM consent WHERE profile_id = ? AND withdrew = 0")
    .pluck()
    .all(profileId);
  return FORMS.filter((form) => ids.includes(form.id)).map((form) => form.name);
}

/** The form of the chosen service, until it is signed. */
function requiredConsents(profile: Profile, signed: string[]): string[] {
  const { communication_preference: preference } = settingsOf(profile);
  if (!preference || !COUNTRIES_WITH_CONSENTS.includes(profile.country_code)) return [];
  const form = preference === "typing" ? "IP Relay" : "IP CTS";
  return signed.includes(form) ? [] : [form];
}

function callingCodeOf(country: string): string {
  return isSupportedCountry(country) ? `+${getCountryCallingCode(country)}` : "+1";
}

export function toUser(db: Db, profile: Profile): User {
  const settings = settingsOf(profile);
  const [firstName = "", ...otherNames] = profile.name.split(" ");
  const signed = signedFormNames(db, profile.id);
  const calls = db
    .prepare<[string], number>("SELECT count(*) FROM call WHERE profile_id = ? AND accepted_duration > 0")
    .pluck()
    .get(profile.id);
  return {
    id: profile.id,
    name: profile.name,
    first_name: firstName,
    last_name: otherNames.join(" "),
    email: profile.email,
    is_email_valid: profile.is_email_valid === 1,
    is_name_valid: profile.is_name_valid === 1,
    service_type: serviceTypeOf(profile),
    country_code: profile.country_code,
    calling_code: callingCodeOf(profile.country_code),
    quendo_number: profile.quendo_number,
    personal_number: profile.personal_number,
    date_of_birth: profile.date_of_birth,
    ssn: profile.ssn ? "••••" : "",
    address: addressOf(profile),
    carriers_info: carriersOf(profile),
    required_consents: requiredConsents(profile, signed),
    signed_consent: signed,
    settings: {
      identity: settings.identity,
      phone_number_labels: { regular: "Mobile", quendo: "Mavu" },
      communication_preference: settings.communication_preference,
      hearing_device_preference: settings.hearing_device_preference,
      voice_gender: settings.voice_gender,
    } as User["settings"],
    stats: { calls_count: calls ?? 0 },
    suspended: profile.suspended === 1,
    suspension_reason: profile.suspension_reason,
    bypass_block: profile.bypass_block === 1,
  };
}
