import { Hono } from "hono";
import { z } from "zod";
import { Refusal, readBody } from "../refusal";
import type { Service, SignedIn } from "./context";

const deviceBody = z.looseObject({ device_uid: z.string().min(1), name: z.string(), system: z.string() });

/** Asked before anybody is signed in. */
export function openDevices({ db }: Service) {
  return new Hono().get("/devices/:id/blocked", (c) => {
    const row = db
      .prepare<[string], { blocked: number }>("SELECT blocked FROM device WHERE device_uid = ?")
      .get(c.req.param("id"));
    return c.json({ blocked: row?.blocked === 1 });
  });
}

export function devices({ db }: Service) {
  return new Hono<SignedIn>()
    .put("/devices", async (c) => {
      const device = await readBody(c, deviceBody);
      db.prepare(
        `INSERT INTO device (device_uid, profile_id, record) VALUES (?, ?, ?)
         ON CONFLICT (device_uid) DO UPDATE SET profile_id = excluded.profile_id, record = excluded.record`,
      ).run(device.device_uid, c.var.profile.id, JSON.stringify(device));
      return c.json({ success: true });
    })
    .get("/devices/installed-monitored-apps", (c) => c.json({ apps: [] }))
    .put("/devices/monitored-apps", (c) => c.json({ success: true }))
    .patch("/devices/:id", async (c) => {
      const { sign_out } = await readBody(c, z.looseObject({ sign_out: z.boolean().optional() }));
      const device = db
        .prepare("SELECT 1 FROM device WHERE device_uid = ? AND profile_id = ?")
        .get(c.req.param("id"), c.var.profile.id);
      if (!device) throw new Refusal(404, "device_not_found_error");
      if (sign_out)
        db.prepare("UPDATE device SET profile_id = NULL WHERE device_uid = ?").run(c.req.param("id"));
      return c.json({ success: true });
    });
}
