import { Hono } from "hono";
import { parsePhoneNumberFromString } from "libphonenumber-js/max";
import type { Db } from "../database";
import { findProfileByNumber, type Profile, SERVED_COUNTRIES, updateProfile } from "../profiles";
import { Refusal } from "../refusal";
import type { Service, SignedIn } from "./context";

const REVOKED_MARK = "revoked-number";

/** Numbers of the range kept for fiction, so that nobody real is ever called. */
const fictionalNumber = (area: number, line: number) => `+1${area}5550${line}`;

const AREA_CODES = Array.from({ length: 800 }, (_, index) => 200 + index).filter(
  (area) => parsePhoneNumberFromString(fictionalNumber(area, 150))?.country === "US",
);
const NUMBERS = Array.from({ length: 50 }, (_, index) => 150 + index).flatMap((line) =>
  AREA_CODES.map((area) => fictionalNumber(area, line)),
);
/** How many numbers have been tried since the start. The search goes on from there, where most are still free. */
let lookedAt = 0;

export function freeNumber(db: Db): string {
  for (const end = lookedAt + NUMBERS.length; lookedAt < end; ) {
    const number = NUMBERS[lookedAt++ % NUMBERS.length] ?? "";
    if (!findProfileByNumber(db, number)) return number;
  }
  throw new Refusal(503, "acquire_number_unavailable_error");
}

const hasNumber = ({ quendo_number: number }: Profile) => number !== "" && !number.includes(REVOKED_MARK);

export function numbers({ db, heartbeat }: Service) {
  return new Hono<SignedIn>().post("/numbers/acquire", (c) => {
    const { profile } = c.var;
    if (!SERVED_COUNTRIES.includes(profile.country_code)) {
      throw new Refusal(403, "acquire_number_not_allowed_country_error");
    }
    const number = hasNumber(profile) ? profile.quendo_number : freeNumber(db);
    updateProfile(db, profile.id, { quendo_number: number });
    heartbeat.send(profile.id, "user.profile_update");
    return c.json({ quendo_number: number });
  });
}
