import { randomUUID } from "node:crypto";
import { saveCall } from "./api/calls";
import { saveConsent } from "./api/compliance";
import { saveVoicemail } from "./api/voicemails";
import { placeOf } from "./data/area-codes";
import { PAST_CALLS, PAST_VOICEMAILS } from "./data/history";
import { PHONE_LOGIN_DOMAIN, SEED } from "./data/people";
import type { Db } from "./database";

export { SEED };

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

/** Adds a user who has finished the registration, with a history of calls and voicemails. */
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
  for (const { ago, call } of PAST_CALLS) {
    saveCall(db, id, { ...placeOf(call.phone_number), ...call, call_sid: randomUUID(), start_time: at(ago) });
  }
  for (const { ago, voicemail } of PAST_VOICEMAILS) {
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
