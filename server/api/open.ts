import { Hono } from "hono";
import { z } from "zod";
import type { WaitListBody } from "#/src/api/types";
import { addRecords } from "../records";
import { readBody, readList } from "../refusal";
import type { Service } from "./context";

const waitlistBody = z.object({
  name: z.string().trim().min(1).max(200),
  email: z.email().max(254),
  country_code: z.string().length(2),
  /** Empty when the app no longer knows it. */
  phone_number: z.string().max(50),
} satisfies Record<keyof WaitListBody, z.ZodType>);

/** What anybody may ask, signed in or not. */
export function open({ db, development }: Service) {
  return new Hono()
    .get("/health", (c) => c.json({ status: "ok" }))
    .get("/version/check", (c) => c.json({ update_available: false, severity: null }))
    .get("/e911/callback", (c) => c.json({ success: true }))
    .post("/waitlist/users", async (c) => {
      addRecords(db, "waitlist", [await readBody(c, waitlistBody)]);
      return c.json({ success: true }, 201);
    })
    .post("/analytics/batch", async (c) => {
      const { batch } = await readList(
        c,
        z.object({ batch: z.array(z.looseObject({})).max(1000), sentAt: z.string() }),
      );
      // Only tests read them.
      if (development) addRecords(db, "analytics", batch);
      return c.json({ accepted: batch.length });
    });
}

/** Reports of tapped notifications. The app also sends them while nobody is signed in, and not to `/api/v1`. */
export function pushEvents({ db, development }: Service) {
  return new Hono().post("/push-notifications/events", async (c) => {
    const event = await readBody(c, z.looseObject({ event: z.string(), provider: z.string() }));
    if (development) addRecords(db, "push-event", [event]);
    return c.json({ success: true });
  });
}
