import { randomUUID } from "node:crypto";
import { Hono } from "hono";
import { z } from "zod";
import type { Db } from "../database";
import { FORMS } from "../profiles";
import { addRecords } from "../records";
import { Refusal, readBody } from "../refusal";
import type { Service, SignedIn } from "./context";

interface ConsentRow {
  form_id: string;
  signature_name: string | null;
  accepted_at: string | null;
  withdrew: number;
  created_at: string;
}

const formId = z.string().refine((id) => FORMS.some((form) => form.id === id), "Unknown form");

const consentBody = z.object({
  form_id: formId,
  signature_name: z.string().trim().min(1).optional(),
  accepted_at: z.iso.datetime().optional(),
  withdrew: z.boolean().optional(),
});

function findConsent(db: Db, profileId: string, id: string): ConsentRow | undefined {
  return db
    .prepare<[string, string], ConsentRow>("SELECT * FROM consent WHERE profile_id = ? AND form_id = ?")
    .get(profileId, id);
}

/** One row for each form: its latest state. A new name on a signed form leaves the rest as it was. */
export function saveConsent(db: Db, profileId: string, body: z.output<typeof consentBody>): void {
  const before = findConsent(db, profileId, body.form_id);
  const withdrew = body.withdrew ?? before?.withdrew === 1;
  const signature = body.signature_name ?? before?.signature_name ?? null;
  const accepted = body.accepted_at ?? before?.accepted_at ?? null;
  if (withdrew && !before) throw new Refusal(404, "consent_not_found_error");
  if (!withdrew && !signature && !accepted)
    throw new Refusal(400, "validation_error", "signature_name: Required");
  db.prepare(
    `INSERT OR REPLACE INTO consent (profile_id, form_id, signature_name, accepted_at, withdrew, created_at)
     VALUES (?, ?, ?, ?, ?, ?)`,
  ).run(profileId, body.form_id, signature, accepted, Number(withdrew), new Date().toISOString());
}

export function compliance({ db, heartbeat }: Service) {
  return new Hono<SignedIn>()
    .get("/compliance/forms", (c) => c.json({ forms: FORMS }))
    .get("/compliance/consents", (c) => {
      const rows = db
        .prepare<[string], ConsentRow>("SELECT * FROM consent WHERE profile_id = ? ORDER BY created_at")
        .all(c.var.profile.id);
      return c.json({
        consents: rows.map(({ form_id, signature_name, withdrew, created_at }) => ({
          form_id,
          signature_name,
          withdrew: withdrew === 1,
          created_at,
        })),
      });
    })
    .post("/compliance/consent", async (c) => {
      saveConsent(db, c.var.profile.id, await readBody(c, consentBody));
      heartbeat.send(c.var.profile.id, "user.profile_update");
      return c.json({ success: true });
    })
    .get("/compliance/porting/consent", (c) => {
      const row = db
        .prepare<[string], { provider: string; phone_number: string }>(
          "SELECT provider, phone_number FROM porting_request WHERE profile_id = ?",
        )
        .get(c.var.profile.id);
      return c.json(row ?? { provider: null, phone_number: null });
    })
    .post("/compliance/porting/consent", async (c) => {
      const body = await readBody(
        c,
        z.object({ form_id: formId, provider: z.string().trim().min(1), phone_number: z.e164() }),
      );
      db.prepare("INSERT OR REPLACE INTO porting_request VALUES (?, ?, ?, ?, ?)").run(
        c.var.profile.id,
        randomUUID(),
        body.form_id,
        body.provider,
        body.phone_number,
      );
      return c.json({ success: true });
    })
    .get("/porting/form/:request_id", (c) => {
      const row = db
        .prepare(
          "SELECT id, form_id, provider, phone_number FROM porting_request WHERE profile_id = ? AND id = ?",
        )
        .get(c.var.profile.id, c.req.param("request_id"));
      if (!row) throw new Refusal(404, "porting_request_not_found_error");
      return c.json(row);
    })
    .post("/compliance/consent/send/email", async (c) => {
      const body = await readBody(c, z.object({ email: z.email(), form_id: formId }));
      addRecords(db, "consent-email", [body], c.var.profile.id);
      return c.json({ success: true });
    })
    .post("/compliance/consent/send/paper", async (c) => {
      const body = z.object({
        form_id: formId,
        mail_to: z.string().min(1),
        notes: z.string().optional(),
        address: z.record(z.string(), z.unknown()),
      });
      addRecords(db, "consent-paper", [await readBody(c, body)], c.var.profile.id);
      return c.json({ success: true });
    });
}
