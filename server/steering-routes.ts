import { Hono } from "hono";
import { z } from "zod";
import { ServiceType } from "#/src/api/enums";
import { saveConsent } from "./api/compliance";
import { freeNumber } from "./api/numbers";
import { saveVoicemail } from "./api/voicemails";
import type { HeartbeatEvent } from "./heartbeat";
import type { ServiceWithLines } from "./line/lines";
import { actionSchema } from "./line/requests";
import { findProfileByNumber, updateProfile } from "./profiles";
import { readRecords } from "./records";
import { Refusal, readBody } from "./refusal";
import { addRegisteredUser, reset } from "./seed";
import { forwardingSchema, ruleSchema } from "./steering";

/** Development only: what a test does to the world outside the app. */
export function steeringRoutes(service: ServiceWithLines) {
  const { db, heartbeat, lines, steering } = service;
  const profileOf = (phoneNumber: string) => {
    const profile = findProfileByNumber(db, phoneNumber);
    if (!profile) throw new Refusal(404, "user_not_found_error", phoneNumber);
    return profile;
  };
  return new Hono()
    .post("/reset", (c) => {
      steering.reset();
      reset(db);
      return c.json({ success: true });
    })
    .post("/rules", async (c) => {
      steering.add(await readBody(c, ruleSchema));
      return c.json({ success: true });
    })
    .post("/users/:number/forwarding", async (c) => {
      const { personal_number } = profileOf(c.req.param("number"));
      steering.setForwarding(personal_number, await readBody(c, forwardingSchema));
      return c.json({ success: true });
    })
    .post("/users", async (c) => {
      const { name } = await readBody(c, z.object({ name: z.string().default("Casey Jordan") }));
      const phoneNumber = freeNumber(db);
      addRegisteredUser(db, { phoneNumber, quendoNumber: "", name, email: "casey@mail.example" });
      updateProfile(db, profileOf(phoneNumber).id, { quendo_number: freeNumber(db) });
      return c.json({ phoneNumber });
    })
    .patch("/users/:number", async (c) => {
      const body = await readBody(
        c,
        z.object({
          quendo_number: z.string().optional(),
          suspended: z.boolean().optional(),
          suspension_reason: z.string().optional(),
          bypass_block: z.boolean().optional(),
          country_code: z.string().length(2).optional(),
          onboarding_completed: z.boolean().optional(),
          settings: z.record(z.string(), z.unknown()).optional(),
          withdrawn_forms: z.array(z.string()).default([]),
        }),
      );
      const {
        suspended,
        bypass_block,
        onboarding_completed: onboarded,
        settings,
        withdrawn_forms,
        ...texts
      } = body;
      const profile = profileOf(c.req.param("number"));
      for (const form_id of withdrawn_forms) saveConsent(db, profile.id, { form_id, withdrew: true });
      if (onboarded !== undefined) {
        db.prepare("UPDATE user SET onboardingCompleted = ? WHERE id = ?").run(
          Number(onboarded),
          profile.auth_id,
        );
      }
      updateProfile(db, profile.id, {
        ...texts,
        ...(suspended !== undefined && { suspended: Number(suspended) }),
        ...(bypass_block !== undefined && { bypass_block: Number(bypass_block) }),
        ...(settings && { settings: JSON.stringify({ ...JSON.parse(profile.settings), ...settings }) }),
      });
      heartbeat.send(profile.id, "user.profile_update");
      heartbeat.send(profile.id, "user.settings_update");
      return c.json({ success: true });
    })
    .post("/users/:number/heartbeat", async (c) => {
      const { event, data } = await readBody(
        c,
        z.object({ event: z.string(), data: z.unknown().optional() }),
      );
      heartbeat.send(profileOf(c.req.param("number")).id, event as HeartbeatEvent, data);
      return c.json({ success: true });
    })
    .post("/users/:number/heartbeat/close", async (c) => {
      const { code } = await readBody(c, z.object({ code: z.number().int().default(1011) }));
      heartbeat.close(profileOf(c.req.param("number")).id, code);
      return c.json({ success: true });
    })
    .post("/users/:number/voicemails", async (c) => {
      const body = await readBody(
        c,
        z.object({
          from_number: z.string(),
          transcription_text: z.string().default(""),
          transcription_status: z.enum(["completed", "failed"]).default("completed"),
          pending_requests: z.number().int().nonnegative().default(0),
        }),
      );
      return c.json({ id: saveVoicemail(db, profileOf(c.req.param("number")).id, body) });
    })
    .post("/users/:number/line", async (c) => {
      const { id } = profileOf(c.req.param("number"));
      const action = await readBody(c, actionSchema);
      try {
        if (!lines.steer(id, action)) throw new Error("The user's phone isn't connected");
      } catch (error) {
        throw new Refusal(409, "line_error", (error as Error).message);
      }
      return c.json({ success: true });
    })
    .get("/users/:number/push", (c) =>
      c.json(service.pushes.undelivered.get(profileOf(c.req.param("number")).id) ?? null),
    )
    .post("/suggested-service", async (c) => {
      steering.suggestService((await readBody(c, z.object({ type: z.enum(ServiceType).nullable() }))).type);
      return c.json({ success: true });
    })
    .post("/devices/:id", async (c) => {
      const { blocked } = await readBody(c, z.object({ blocked: z.boolean() }));
      db.prepare(
        "INSERT INTO device (device_uid, blocked) VALUES (?, ?) ON CONFLICT (device_uid) DO UPDATE SET blocked = excluded.blocked",
      ).run(c.req.param("id"), Number(blocked));
      return c.json({ success: true });
    })
    .get("/records/:kind", (c) => c.json(readRecords(db, c.req.param("kind"))));
}
