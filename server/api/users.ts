import { Hono } from "hono";
import { isSupportedCountry } from "libphonenumber-js/max";
import { z } from "zod";
import type { PatchUserBody } from "#/src/api/types";
import { DEVICE_HEADER } from "../auth";
import { findProfile, type Profile, toUser, updateProfile } from "../profiles";
import { addRecords } from "../records";
import { Refusal, readBody } from "../refusal";
import type { Service, SignedIn } from "./context";

const NAME = /^\p{L}[\p{L}\p{M} .,'’‘-]*$/u;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
/** No mail reaches a longer address, and the pattern would take minutes to refuse it. */
const LONGEST_EMAIL = 254;

const patchBody = z.object({
  name: z.string().optional(),
  email: z.string().optional(),
  country_code: z.string().optional(),
  dob: z.iso.date().optional(),
  ssn: z
    .string()
    .regex(/^\d{4}$/)
    .optional(),
  campaign_name: z.string().optional(),
  campaign_medium: z.string().optional(),
  campaign_source: z.string().optional(),
  user_reported_medium: z.string().optional(),
} satisfies Record<keyof PatchUserBody, z.ZodType>);

const locationBody = z.object({
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
});

function changesOf(profile: Profile, body: z.output<typeof patchBody>): Partial<Profile> {
  const { name, email, country_code: country, dob, ssn, ...campaign } = body;
  const changes: Partial<Profile> = {};
  if (name !== undefined) {
    if (!NAME.test(name.trim()) || name.trim().length > 100) throw new Refusal(400, "user_name_invalid");
    Object.assign(changes, { name: name.trim(), is_name_valid: 1 });
  }
  if (email !== undefined) {
    if (email.length > LONGEST_EMAIL || !EMAIL.test(email.trim()))
      throw new Refusal(400, "email_invalid_error");
    Object.assign(changes, { email: email.trim(), is_email_valid: 1 });
  }
  if (country !== undefined) {
    const code = country.trim().toUpperCase();
    if (!isSupportedCountry(code)) throw new Refusal(400, "country_code_invalid_error");
    changes.country_code = code;
  }
  if (dob !== undefined) {
    if (new Date(dob) > new Date()) throw new Refusal(400, "date_of_birth_invalid_error");
    changes.date_of_birth = dob;
  }
  if (ssn !== undefined) {
    if (ssn === "0000") throw new Refusal(400, "ssn_invalid_error");
    // The digits themselves aren't kept, since nothing here needs them.
    changes.ssn = "given";
  }
  if (Object.keys(campaign).length > 0) {
    changes.campaign = JSON.stringify({ ...(JSON.parse(profile.campaign) as object), ...campaign });
  }
  return changes;
}

export function users(service: Service) {
  const { db, auth, heartbeat } = service;
  return new Hono<SignedIn>()
    .get("/users/me", (c) => c.json(toUser(db, c.var.profile)))
    .patch("/users/me", async (c) => {
      const { profile } = c.var;
      updateProfile(db, profile.id, changesOf(profile, await readBody(c, patchBody)));
      heartbeat.send(profile.id, "user.profile_update", {}, c.req.header(DEVICE_HEADER));
      return c.json(toUser(db, findProfile(db, profile.id) ?? profile));
    })
    .patch("/users/location", async (c) => {
      updateProfile(db, c.var.profile.id, { location: JSON.stringify(await readBody(c, locationBody)) });
      return c.json({ success: true });
    })
    .delete("/users/account", async (c) => {
      const { profile } = c.var;
      const reasons = await readBody(
        c,
        z.object({ feedback: z.string().default(""), other_feedback: z.string().default("") }),
      );
      const { internalAdapter } = await auth.$context;
      await internalAdapter.deleteUser(profile.auth_id);
      addRecords(db, "account-deletion", [reasons]);
      // The deleted data may still be in SQLite's log beside the database: this empties it.
      db.pragma("wal_checkpoint(TRUNCATE)");
      return c.json({ success: true });
    });
}
