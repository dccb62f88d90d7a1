import { randomUUID } from "node:crypto";
import { type NewCall, saveCall } from "./api/calls";
import { saveConsent } from "./api/compliance";
import { saveVoicemail } from "./api/voicemails";
import { PHONE_LOGIN_DOMAIN } from "./auth";
import type { Db } from "./database";

/** Who a fresh service knows: one user with a past, and one number that nobody has registered yet. */
export const SEED = {
  user: {
    id: "7a3f6c1e-0d5b-4e0c-9a52-6f2f3a9d1b01",
    phoneNumber: "+12125550123",
    quendoNumber: "+12125550150",
    name: "Robin Ellis",
    email: "robin.ellis@mail.example",
  },
  newPhoneNumber: "+13125550142",
  code: "4242",
} as const;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

type PastCall = Omit<NewCall, "call_sid" | "start_time"> & { ago: number };

const place = (city: string, state: string, country = "US") => ({
  other_side_city: city,
  other_side_state: state,
  other_side_country: country,
});
const answered = (seconds: number) => ({ duration: seconds + 8, accepted_duration: seconds });
const missed = { missed_call: 1, duration: 21, accepted_duration: 0 };

const CALLS: PastCall[] = [
  {
    ago: 25 * MINUTE,
    phone_number: "+13125550107",
    direction: "outbound-api",
    ...answered(312),
    ...place("Chicago", "IL"),
  },
  { ago: 2 * HOUR, phone_number: "+16175550161", direction: "inbound", ...missed, ...place("Boston", "MA") },
  { ago: 3 * HOUR, phone_number: "+16175550161", direction: "inbound", ...missed, ...place("Boston", "MA") },
  {
    ago: 5 * HOUR,
    phone_number: "+14155550162",
    direction: "inbound",
    ...answered(754),
    valid_forwarding: 1,
    ...place("San Francisco", "CA"),
  },
  { ago: 9 * HOUR, phone_number: "+18335550163", direction: "inbound", ...missed, spam: 1 },
  {
    ago: DAY + 2 * HOUR,
    phone_number: "+12125550101",
    direction: "outbound-api",
    ...answered(1260),
    ...place("New York", "NY"),
  },
  {
    ago: DAY + 4 * HOUR,
    phone_number: "+17875550164",
    direction: "outbound-dial",
    duration: 12,
    accepted_duration: 0,
    ...place("San Juan", "PR"),
  },
  { ago: 2 * DAY, phone_number: "anonymous", phone_tag: "ANONYMOUS", direction: "inbound", ...missed },
  {
    ago: 3 * DAY,
    phone_number: "+14165550165",
    direction: "inbound",
    ...answered(95),
    ...place("Toronto", "ON", "CA"),
  },
  {
    ago: 3 * DAY + HOUR,
    phone_number: "+14155550162",
    direction: "outbound-api",
    ...answered(428),
    ...place("San Francisco", "CA"),
  },
  {
    ago: 6 * DAY,
    phone_number: "+17735550103",
    direction: "outbound-api",
    ...answered(61),
    ...place("Chicago", "IL"),
  },
  { ago: 12 * DAY, phone_number: "911", phone_tag: "EMERGENCY", direction: "outbound-api", ...answered(44) },
  {
    ago: 34 * DAY,
    phone_number: "+12065550102",
    direction: "outbound-api",
    ...answered(1810),
    ...place("Seattle", "WA"),
  },
  {
    ago: 210 * DAY,
    phone_number: "+16175550161",
    direction: "outbound-api",
    ...answered(233),
    ...place("Boston", "MA"),
  },
];

const VOICEMAILS = [
  {
    ago: 2 * HOUR,
    from_number: "+16175550161",
    recording_id: "recording-1",
    duration: 9,
    transcription_text:
      "Hi Robin, it's June. I tried you twice. Dinner moved to seven, same place. Call me if that's too late for you.",
  },
  {
    ago: DAY,
    from_number: "+13125550107",
    recording_id: "recording-2",
    duration: 12,
    transcription_text:
      "Hello, this is Lakeside Clinic. Your hearing test is on Thursday at nine thirty. Please bring your current devices along.",
  },
  {
    ago: 4 * DAY,
    from_number: "+14155550162",
    recording_id: "recording-3",
    duration: 7,
    read: 1,
    transcription_text: "Got your message. The photos are lovely, thank you! Talk on Sunday.",
  },
  {
    ago: 9 * DAY,
    from_number: "+18335550163",
    recording_id: "",
    duration: 3,
    read: 1,
    transcription_status: "failed",
  },
] as const;

const HOME = {
  formatted_address: "120 W 3rd St, Manhattan, NY 10012, USA",
  house_number: "120",
  street_name: "West 3rd Street",
  apt: "4B",
  city: "Manhattan",
  state: "NY",
  zip_code: "10012",
  country: "US",
  latitude: 40.73029,
  longitude: -74.00048,
};

interface NewUser {
  id?: string;
  phoneNumber: string;
  quendoNumber: string;
  name: string;
  email: string;
}

/** Registers a user as if they had gone through it all some time ago. */
export function addRegisteredUser(db: Db, user: NewUser): void {
  const id = user.id ?? randomUUID();
  const authId = randomUUID();
  const now = new Date().toISOString();
  db.prepare(
    `INSERT INTO user (id, name, email, emailVerified, createdAt, updatedAt, phoneNumber, phoneNumberVerified,
       onboardingCompleted, isNewUser, externalId) VALUES (?, ?, ?, 0, ?, ?, ?, 1, 1, 0, ?)`,
  ).run(
    authId,
    user.name,
    `${user.phoneNumber.slice(1)}@${PHONE_LOGIN_DOMAIN}`,
    now,
    now,
    user.phoneNumber,
    id,
  );
  db.prepare(
    `INSERT INTO profile (id, auth_id, personal_number, country_code, quendo_number, name, is_name_valid, email,
       is_email_valid, date_of_birth, ssn, settings, address) VALUES (?, ?, ?, 'US', ?, ?, 1, ?, 1, '1984-05-17', 'given', ?, ?)`,
  ).run(
    id,
    authId,
    user.phoneNumber,
    user.quendoNumber,
    user.name,
    user.email,
    JSON.stringify({
      communication_preference: "speaking",
      hearing_device_preference: "hearing-aids",
      identity: "hard-of-hearing",
      voice_gender: "neutral",
      used_ip_relay: "no",
    }),
    JSON.stringify(HOME),
  );
  saveConsent(db, id, { form_id: "form-ip-cts", signature_name: user.name, withdrew: false });
  const start = Date.now();
  const at = (ago: number) => new Date(start - ago).toISOString();
  for (const { ago, ...call } of CALLS)
    saveCall(db, id, { ...call, call_sid: randomUUID(), start_time: at(ago) });
  for (const { ago, ...voicemail } of VOICEMAILS) {
    saveVoicemail(db, id, { ...voicemail, created_at: at(ago), updated_at: at(ago) });
  }
  for (const number of ["+18335550163", "+18885550166"]) {
    db.prepare("INSERT INTO blocked_number VALUES (?, ?)").run(id, number);
  }
}

export function isEmpty(db: Db): boolean {
  return db.prepare("SELECT 1 FROM user LIMIT 1").get() === undefined;
}

/** Back to the state of a fresh service; only its keys stay. */
export function reset(db: Db): void {
  db.transaction(() => {
    for (const table of ["session", "account", "verification", "user", "profile", "device", "record"]) {
      db.prepare(`DELETE FROM ${table}`).run();
    }
    addRegisteredUser(db, SEED.user);
  })();
}
