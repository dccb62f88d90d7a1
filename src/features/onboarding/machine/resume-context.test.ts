/*
 * Checks how a server user record becomes onboarding context, and the birthday rules that this
 * relies on. One complete user serves as the base, and `derive` lays a test's changes over it, so
 * that a result can be traced to the changed field. The clock is fixed before each test because
 * the age limits depend on the current day.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { User } from "#/src/api/types";
import { isValidBirthday, parseBirthday, sanitizeBirthdayDraft } from "./birthday";
import { deriveResumeContext } from "./resume-context";

const ADDRESS = {
  formatted_address: "12 Main St, Springfield, IL 62701, US",
  house_number: "12",
  street_name: "Main St",
  city: "Springfield",
  state: "IL",
  zip_code: "62701",
  country: "US",
  latitude: 39.8,
  longitude: -89.65,
};

/**
 * Some values are untidy on purpose: the spaces around the name and the number, and " us" in lower
 * case, must come out as "Ada Bell", "+12125550199" and "US". The cast is needed because only the
 * fields that the derivation reads are given.
 */
const USER = {
  name: " Ada Bell ",
  is_name_valid: true,
  email: "ada@example.com",
  is_email_valid: true,
  country_code: " us",
  quendo_number: " +12125550199 ",
  date_of_birth: "1990-05-17",
  ssn: "****",
  address: ADDRESS,
  required_consents: ["IP CTS"],
  settings: {
    identity: "hard-of-hearing",
    communication_preference: "speaking",
    hearing_device_preference: "cochlear-implants",
    voice_gender: "neutral",
  },
} as unknown as User;

/**
 * The merge is shallow. Passing `settings: { identity: "demo-account" }` replaces the whole
 * `settings` object, so the communication preference, the hearing device and the voice are gone as
 * well.
 */
const derive = (changes: object, options?: Parameters<typeof deriveResumeContext>[1]) =>
  deriveResumeContext({ ...USER, ...changes }, options);

beforeEach(() => {
  // Months count from 0, so this is noon on June 15, 2026, in local time. The birthdays in the
  // tests below are chosen around this day, and moving it changes which of them are valid.
  vi.useFakeTimers({ now: new Date(2026, 5, 15, 12) });
});
afterEach(() => {
  // Without this the fixed clock would stay in place for code that runs after the test.
  vi.useRealTimers();
});

test("takes over every answer that the server holds", () => {
  // The `false` for `ipCtsConsented` comes from two values together: the user speaks and "IP CTS"
  // is among the required consents. `ipRelayConsented` is true because that consent isn't needed,
  // not because it was given.
  expect(derive({})).toEqual({
    authEntryCompleted: true,
    ssnSubmitted: true,
    ipCtsConsented: false,
    ipRelayConsented: true,
    countryCode: "US",
    email: "ada@example.com",
    name: "Ada Bell",
    accountType: "myself",
    communicationPreference: "speaking",
    hearingDevice: "cochlearImplants",
    voice: "neutral",
    birthday: "05/17/1990",
    address: {
      formatted: ADDRESS.formatted_address,
      streetNumber: "12",
      streetName: "Main St",
      city: "Springfield",
      state: "IL",
      zip: "62701",
      country: "US",
      latitude: 39.8,
      longitude: -89.65,
      apt: "",
    },
    assignedNumber: "+12125550199",
  });
});

// Each row spoils one field and names the answer that must disappear. Of the birthdays, the first
// is too long ago, the second isn't a real day, and the third belongs to someone who turns 13 one
// day after the fixed date. The latitude "39.8" fails because it is text and not a number.
test.each<[string, object]>([
  ["email", { is_email_valid: false }],
  ["email", { email: "ada@example" }],
  ["email", { email: "a da@example.com" }],
  ["name", { is_name_valid: false }],
  ["accountType", { settings: { identity: "demo-account" } }],
  ["birthday", { date_of_birth: "0001-01-01" }],
  ["birthday", { date_of_birth: "1990-02-30" }],
  ["birthday", { date_of_birth: "2013-06-16" }],
  ["address", { address: { ...ADDRESS, latitude: "39.8" } }],
  ["address", { address: { ...ADDRESS, zip_code: " " } }],
  ["countryCode", { country_code: null }],
])("leaves out %s given %j", (field, changes) => {
  const derived = derive(changes);
  // This checks that the key itself is missing. `toEqual` would not do, since it treats a key with
  // the value undefined like a missing one, while the context counts an existing field as known.
  expect(derived).not.toHaveProperty(field);
  // One unusable answer must not cost the user the completed sign-in.
  expect(derived.authEntryCompleted).toBe(true);
});

test("asks only for the consent of the user's own service", () => {
  // Returns the pair for IP CTS and IP Relay, in which true means that there is nothing left to
  // ask. `settings` holds the preference alone, so nothing else in it can affect the result.
  const consents = (communication_preference: string | undefined, required_consents: unknown) => {
    const derived = derive({ required_consents, settings: { communication_preference } });
    return [derived.ipCtsConsented, derived.ipRelayConsented];
  };
  expect(consents("typing", ["IP CTS", "IP Relay"])).toEqual([true, false]);
  expect(consents("speaking", ["IP Relay"])).toEqual([true, true]);
  // Without a known preference neither service is the user's own yet, so neither consent is open,
  // even though both are required.
  expect(consents(undefined, ["IP CTS", "IP Relay"])).toEqual([true, true]);
  // A bare string is not a list and counts as no requirements. The case matters because strings
  // have `includes` too, and "IP CTS" would otherwise match itself.
  expect(consents("speaking", "IP CTS")).toEqual([true, true]);
});

test("a revoked number starts over after a sign-in, and goes on at a start", () => {
  const revoked = { quendo_number: "revoked-number-7" };
  // The exact comparison shows that the name, email and other answers are absent rather than
  // emptied, and that the revoked text doesn't come through as the assigned number.
  expect(derive(revoked)).toEqual({
    authEntryCompleted: true,
    revokedReEnrollmentResume: true,
    assignedNumber: "",
    countryCode: "US",
  });
  // In this mode the answers are present but empty, so that they can overwrite stored ones.
  // `toMatchObject` compares only the fields listed here.
  expect(derive(revoked, { revokedNumberMode: "restart" })).toMatchObject({
    name: "",
    address: null,
    resumeCheckpoint: null,
    revokedReEnrollmentActive: true,
    countryCode: "US",
  });
});

test("birthdays are real days of people between 13 and 120", () => {
  // Both limits are included and count completed years. On the fixed day, 06/15/2013 gives exactly
  // 13 and 06/16/2013 still 12, while 06/15/1906 gives 120 and 06/15/1905 gives 121.
  const valid = { "06/15/2013": true, "06/16/2013": false, "06/15/1906": true, "06/15/1905": false };
  // Comparing pairs puts the birthday into the failure message, which a bare true or false would
  // not.
  for (const [text, expected] of Object.entries(valid))
    expect([text, isValidBirthday(text)]).toEqual([text, expected]);
  // The first is not a real day, the second lacks the leading zero, and the third is a real leap
  // day spoilt by the space at its end: the text is not trimmed.
  expect(["02/30/2001", "2/03/2001", "02/29/2004 "].map(parseBirthday)).toEqual([null, null, null]);
  // An unfinished draft is kept so that the user can go on typing, while an impossible date and a
  // value that isn't text become empty.
  expect(["12/3", "13/45/2000", "05/17/1990", 7].map(sanitizeBirthdayDraft)).toEqual([
    "12/3",
    "",
    "05/17/1990",
    "",
  ]);
});
