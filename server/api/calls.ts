import { Hono } from "hono";
import { z } from "zod";
import type { RecentCall, RecentCallGroup } from "#/src/api/types";
import type { Db } from "../database";
import { checkForwarding } from "../mobile-carrier";
import { MOST_ITEMS, Refusal, readBody, readList } from "../refusal";
import type { Service, SignedIn } from "./context";

interface CallRow {
  call_sid: string;
  phone_number: string;
  phone_tag: RecentCallGroup["phone_tag"] | null;
  direction: RecentCall["direction"];
  start_time: string;
  duration: number;
  accepted_duration: number | null;
  missed_call: number;
  spam: number;
  valid_forwarding: number;
  other_side_city: string | null;
  other_side_state: string | null;
  other_side_country: string | null;
  suggested_service_type: string | null;
}

export type NewCall = Pick<CallRow, "call_sid" | "phone_number" | "direction" | "start_time"> &
  Partial<CallRow>;

export function saveCall(db: Db, profileId: string, call: NewCall): void {
  db.prepare(
    `INSERT INTO call (call_sid, profile_id, phone_number, phone_tag, direction, start_time, duration,
       accepted_duration, missed_call, spam, valid_forwarding, other_side_city, other_side_state, other_side_country,
       suggested_service_type)
     VALUES (@call_sid, @profile_id, @phone_number, @phone_tag, @direction, @start_time, @duration,
       @accepted_duration, @missed_call, @spam, @valid_forwarding, @other_side_city, @other_side_state,
       @other_side_country, @suggested_service_type)
     ON CONFLICT (call_sid) DO UPDATE SET duration = excluded.duration,
       accepted_duration = excluded.accepted_duration, missed_call = excluded.missed_call
     WHERE profile_id = excluded.profile_id`,
  ).run({
    phone_tag: null,
    duration: 0,
    accepted_duration: null,
    missed_call: 0,
    spam: 0,
    valid_forwarding: 0,
    other_side_city: null,
    other_side_state: null,
    other_side_country: null,
    suggested_service_type: null,
    ...call,
    profile_id: profileId,
  });
}

function findCall(db: Db, profileId: string, callSid: string): CallRow {
  const call = db
    .prepare<[string, string], CallRow>(
      "SELECT * FROM call WHERE call_sid = ? AND profile_id = ? AND deleted = 0",
    )
    .get(callSid, profileId);
  if (!call) throw new Refusal(404, "call_not_found_error");
  return call;
}

function toRecentCall(row: CallRow): RecentCall {
  return {
    call_sid: row.call_sid,
    direction: row.direction,
    start_time: row.start_time,
    duration: row.duration,
    accepted_duration: row.accepted_duration,
    missed_call: row.missed_call === 1,
    spam: row.spam === 1,
    valid_forwarding: row.valid_forwarding === 1,
    other_side_city: row.other_side_city,
    other_side_state: row.other_side_state,
    other_side_country: row.other_side_country,
  };
}

/** Newest first; neighbouring calls with one number share a row, as a phone's history does. */
function recentCalls(db: Db, profileId: string): RecentCallGroup[] {
  const rows = db
    .prepare<[string], CallRow>(
      "SELECT * FROM call WHERE profile_id = ? AND deleted = 0 ORDER BY start_time DESC, rowid DESC LIMIT 500",
    )
    .all(profileId);
  const groups: RecentCallGroup[] = [];
  for (const row of rows) {
    const last = groups.at(-1);
    if (last?.phone_number === row.phone_number) last.calls.push(toRecentCall(row));
    else {
      groups.push({
        phone_number: row.phone_number,
        ...(row.phone_tag && { phone_tag: row.phone_tag }),
        calls: [toRecentCall(row)],
      });
    }
  }
  return groups;
}

const feedbackBody = z.object({ vote: z.number().int().min(1).max(5), feedback: z.string().optional() });

export function calls(service: Service) {
  const { db, steering } = service;
  return new Hono<SignedIn>()
    .get("/calls/recent", (c) => c.json(recentCalls(db, c.var.profile.id)))
    .delete("/calls/bulk", async (c) => {
      const { id } = c.var.profile;
      // Only a request without any body means the whole history.
      if ((await c.req.text()) === "") {
        db.prepare("UPDATE call SET deleted = 1 WHERE profile_id = ?").run(id);
        return c.json({ success: true });
      }
      const { call_sids } = await readList(c, z.object({ call_sids: z.array(z.string()).max(MOST_ITEMS) }));
      const remove = db.prepare("UPDATE call SET deleted = 1 WHERE call_sid = ? AND profile_id = ?");
      db.transaction(() => {
        for (const callSid of call_sids) remove.run(callSid, id);
      })();
      return c.json({ success: true });
    })
    .post("/calls/verify-forwarding", async (c) => {
      await checkForwarding(service, c.var.profile, steering.forwardingOf(c.var.profile.personal_number));
      return c.json({ success: true });
    })
    .post("/calls/connected", async (c) => {
      const { call_sid } = await readBody(c, z.object({ call_sid: z.string() }));
      findCall(db, c.var.profile.id, call_sid);
      return c.json({ success: true });
    })
    .post("/calls/participants", async (c) => {
      await readBody(c, z.object({ phone_number: z.string() }));
      return c.json({ success: true });
    })
    .get("/calls/:id", (c) => {
      const call = findCall(db, c.var.profile.id, c.req.param("id"));
      return c.json({
        ...toRecentCall(call),
        usage_service_type_mismatch: call.suggested_service_type,
        call_service_type_mismatch: null,
      });
    })
    .patch("/calls/:id", async (c) => {
      const { vote, feedback } = await readBody(c, feedbackBody);
      const call = findCall(db, c.var.profile.id, c.req.param("id"));
      db.prepare("UPDATE call SET vote = ?, feedback = ? WHERE call_sid = ?").run(
        vote,
        feedback ?? null,
        call.call_sid,
      );
      return c.json({ success: true });
    })
    .delete("/calls/:id", (c) => {
      const call = findCall(db, c.var.profile.id, c.req.param("id"));
      db.prepare("UPDATE call SET deleted = 1 WHERE call_sid = ?").run(call.call_sid);
      return c.json({ success: true });
    });
}
