import { Hono } from "hono";
import { z } from "zod";
import { expectRoom } from "../profiles";
import { MOST_ITEMS, readBody, readList } from "../refusal";
import type { Service, SignedIn } from "./context";

/** Long names are cut. If they were refused, so would be all other contacts of the request. */
const name = z.string().transform((text) => text.slice(0, 200));
const number = name.pipe(z.string().min(1));

const contactsBody = z.object({
  contacts: z.array(z.object({ phone_number: number, name: name.default("") })).max(MOST_ITEMS),
});

export function contacts({ db }: Service) {
  return new Hono<SignedIn>()
    .put("/contacts", async (c) => {
      const body = await readList(c, contactsBody);
      const save = db.prepare(
        `INSERT INTO contact (profile_id, phone_number, name) VALUES (?, ?, ?)
         ON CONFLICT (profile_id, phone_number) DO UPDATE SET name = excluded.name`,
      );
      db.transaction(() => {
        for (const each of body.contacts) save.run(c.var.profile.id, each.phone_number, each.name);
        expectRoom(db, "contact", c.var.profile.id);
      })();
      return c.json({ success: true });
    })
    .get("/contacts/app-users", (c) => {
      const numbers = db
        .prepare<[string], string>(
          `SELECT phone_number FROM contact WHERE profile_id = ? AND EXISTS
             (SELECT 1 FROM profile WHERE personal_number = phone_number OR quendo_number = phone_number)`,
        )
        .pluck()
        .all(c.var.profile.id);
      return c.json({ phone_numbers: numbers });
    })
    .patch("/contacts/phone-numbers/favorite", async (c) => {
      const { phone_number, favorite } = await readBody(
        c,
        z.object({ phone_number: number, favorite: z.boolean() }),
      );
      const save = db.prepare(
        `INSERT INTO contact (profile_id, phone_number, favorite) VALUES (?, ?, ?)
         ON CONFLICT (profile_id, phone_number) DO UPDATE SET favorite = excluded.favorite`,
      );
      db.transaction(() => {
        save.run(c.var.profile.id, phone_number, Number(favorite));
        expectRoom(db, "contact", c.var.profile.id);
      })();
      return c.json({ success: true });
    });
}
