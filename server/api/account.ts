import { Hono } from "hono";
import { z } from "zod";
import { DEVICE_HEADER } from "../auth";
import { addressOf, carriersOf, expectRoom, updateProfile } from "../profiles";
import { MOST_ITEMS, Refusal, readBody, readList } from "../refusal";
import type { Service, SignedIn } from "./context";

const addressBody = z.object({
  formatted_address: z.string().trim().min(1),
  apt: z.string().default(""),
  city: z.string().trim().min(1),
  country: z.string().length(2),
  zip_code: z.string(),
  region: z.string().default(""),
  state: z.string(),
  street_name: z.string().trim().min(1),
  street_number: z.string().trim().min(1),
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
});

const numbersBody = z.object({ blocked_numbers: z.array(z.e164()).max(MOST_ITEMS).default([]) });

/** The address, the blocked numbers and the carrier of the signed-in user. */
export function account({ db, heartbeat }: Service) {
  const blockedNumbers = (profileId: string) =>
    db
      .prepare<[string], string>("SELECT phone_number FROM blocked_number WHERE profile_id = ?")
      .pluck()
      .all(profileId);
  const listed = (numbers: string[]) => ({
    blocked_numbers: Object.fromEntries(numbers.map((each) => [each, {}])),
  });

  return new Hono<SignedIn>()
    .get("/user/address", (c) => {
      const address = addressOf(c.var.profile);
      if (!address) throw new Refusal(404, "address_not_found_error");
      return c.json(address);
    })
    .put("/user/address", async (c) => {
      const { street_number, region: _region, ...body } = await readBody(c, addressBody);
      const address = { ...body, house_number: street_number };
      updateProfile(db, c.var.profile.id, { address: JSON.stringify(address) });
      const device = c.req.header(DEVICE_HEADER);
      heartbeat.send(c.var.profile.id, "user.address_update", {}, device);
      heartbeat.send(c.var.profile.id, "user.profile_update", {}, device);
      return c.json(address);
    })
    .get("/blocked-numbers", (c) => c.json(listed(blockedNumbers(c.var.profile.id))))
    .post("/blocked-numbers", async (c) => {
      const { blocked_numbers } = await readList(c, numbersBody);
      const add = db.prepare("INSERT OR IGNORE INTO blocked_number VALUES (?, ?)");
      db.transaction(() => {
        for (const number of blocked_numbers) add.run(c.var.profile.id, number);
        expectRoom(db, "blocked_number", c.var.profile.id);
      })();
      return c.json(listed(blockedNumbers(c.var.profile.id)));
    })
    .delete("/blocked-numbers", async (c) => {
      const { blocked_numbers } = await readList(c, numbersBody);
      const remove = db.prepare("DELETE FROM blocked_number WHERE profile_id = ? AND phone_number = ?");
      db.transaction(() => {
        for (const number of blocked_numbers) remove.run(c.var.profile.id, number);
      })();
      return c.json(listed(blockedNumbers(c.var.profile.id)));
    })
    .patch("/mobile-carriers/user", async (c) => {
      const body = await readBody(
        c,
        z.object({ carrier_display_name: z.string().min(1), carrier_name: z.string().min(1) }),
      );
      const chosen = {
        id: body.carrier_name,
        display_name: body.carrier_display_name,
        source: "user",
        allows_voip: true,
        mobile_country_code: "",
        mobile_network_code: "",
        type: "mobile",
      };
      const others = carriersOf(c.var.profile).filter((carrier) => carrier.source !== "user");
      updateProfile(db, c.var.profile.id, { carriers: JSON.stringify([chosen, ...others]) });
      heartbeat.send(c.var.profile.id, "user.profile_update", {}, c.req.header(DEVICE_HEADER));
      return c.json({ success: true });
    })
    .patch("/mobile-carriers/device", async (c) => {
      const body = await readBody(
        c,
        z.object({
          carrier_display_name: z.string(),
          iso_country_code: z.string(),
          state: z.enum(["valid", "blocked-country", "no-sim"]),
          mobile_country_code: z.string(),
          mobile_network_code: z.string(),
        }),
      );
      const reported = {
        id: body.carrier_display_name.toLowerCase().replace(/\W+/g, "-"),
        display_name: body.carrier_display_name,
        source: "device",
        allows_voip: true,
        mobile_country_code: body.mobile_country_code,
        mobile_network_code: body.mobile_network_code,
        type: "mobile",
      };
      const others = carriersOf(c.var.profile).filter((carrier) => carrier.source !== "device");
      updateProfile(db, c.var.profile.id, { carriers: JSON.stringify([...others, reported]) });
      return c.json({ success: true });
    });
}
