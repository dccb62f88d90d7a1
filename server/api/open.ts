import { Hono } from "hono";
import { z } from "zod";
import { addRecord } from "../records";
import { readBody } from "../refusal";
import type { Service } from "./context";

const waitlistBody = z.object({
  name: z.string().trim().min(1),
  email: z.email(),
  country_code: z.string().length(2),
  /** Empty when the app no longer knows it. */
  phone_number: z.string(),
});

/** What anybody may ask, signed in or not. */
export function open({ db }: Service) {
  return new Hono()
    .get("/health", (c) => c.json({ status: "ok" }))
    .get("/version/check", (c) => c.json({ update_available: false, severity: null }))
    .get("/e911/callback", (c) => c.json({ success: true }))
    .post("/waitlist/users", async (c) => {
      addRecord(db, "waitlist", await readBody(c, waitlistBody));
      return c.json({ success: true }, 201);
    })
    .post("/analytics/batch", async (c) => {
      const { batch } = await readBody(
        c,
        z.object({ batch: z.array(z.looseObject({})).max(1000), sentAt: z.string() }),
      );
      for (const event of batch) addRecord(db, "analytics", event);
      return c.json({ accepted: batch.length });
    });
}

/** A tapped notification; told before anybody is signed in, and beside the API. */
export function pushEvents({ db }: Service) {
  return new Hono().post("/push-notifications/events", async (c) => {
    addRecord(
      db,
      "push-event",
      await readBody(c, z.looseObject({ event: z.string(), provider: z.string() })),
    );
    return c.json({ success: true });
  });
}
