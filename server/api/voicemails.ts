import { randomUUID } from "node:crypto";
import { Hono } from "hono";
import { z } from "zod";
import type { Db } from "../database";
import { isRecording } from "../recordings";
import { Refusal, readBody } from "../refusal";
import { addressOfService, type Service, type SignedIn } from "./context";

const PAGE_SIZE = 25;

interface VoicemailRow {
  id: string;
  profile_id: string;
  from_number: string;
  created_at: string;
  updated_at: string;
  duration: number;
  read: number;
  recording_id: string;
  rating: string;
  transcription_text: string;
  transcription_status: "in-progress" | "failed" | "completed";
  /** How many more requests find the transcription unfinished. */
  pending_requests: number;
}

export type NewVoicemail = Pick<VoicemailRow, "from_number"> & Partial<Omit<VoicemailRow, "profile_id">>;

export function saveVoicemail(db: Db, profileId: string, voicemail: NewVoicemail): string {
  const now = new Date().toISOString();
  const row: VoicemailRow = {
    id: randomUUID(),
    created_at: now,
    updated_at: now,
    duration: 9,
    read: 0,
    recording_id: "recording-1",
    rating: "",
    transcription_text: "",
    transcription_status: "completed",
    pending_requests: 0,
    ...voicemail,
    profile_id: profileId,
  };
  db.prepare(
    `INSERT INTO voicemail VALUES (@id, @profile_id, @from_number, @created_at, @updated_at, @duration, @read,
       @recording_id, @rating, @transcription_text, @transcription_status, @pending_requests)`,
  ).run(row);
  return row.id;
}

function findVoicemail(db: Db, profileId: string, id: string): VoicemailRow {
  const row = db
    .prepare<[string, string], VoicemailRow>("SELECT * FROM voicemail WHERE id = ? AND profile_id = ?")
    .get(id, profileId);
  if (!row) throw new Refusal(404, "voicemail_not_found_error");
  return row;
}

function toVoicemail({ profile_id, from_number, pending_requests, ...row }: VoicemailRow) {
  return {
    ...row,
    from: from_number,
    user_id: profile_id,
    read: row.read === 1,
    transcription_status: pending_requests > 0 ? "in-progress" : row.transcription_status,
    transcription_text: pending_requests > 0 ? "" : row.transcription_text,
    transcription_error: null,
    transcription_deleted_at: null,
    loading_transcription: pending_requests > 0,
    deleted: false,
    forwarded_from: null,
    valid_forwarding: true,
  };
}

const patchBody = z.object({
  id: z.string(),
  read: z.boolean().optional(),
  rating: z.enum(["good", "bad"]).optional(),
});

export function voicemails({ db, url }: Service) {
  return new Hono<SignedIn>()
    .get("/voicemails", (c) => {
      const from = Number(c.req.query("next_page_token") ?? 0);
      if (!Number.isSafeInteger(from) || from < 0)
        throw new Refusal(400, "validation_error", "next_page_token");
      const rows = db
        .prepare<[string, number, number], VoicemailRow>(
          "SELECT * FROM voicemail WHERE profile_id = ? ORDER BY created_at DESC, id LIMIT ? OFFSET ?",
        )
        .all(c.var.profile.id, PAGE_SIZE + 1, from);
      return c.json({
        data: rows.slice(0, PAGE_SIZE).map(toVoicemail),
        next_page_token: rows.length > PAGE_SIZE ? String(from + PAGE_SIZE) : "",
      });
    })
    .patch("/voicemails", async (c) => {
      const { id, read, rating } = await readBody(c, patchBody);
      const row = findVoicemail(db, c.var.profile.id, id);
      db.prepare("UPDATE voicemail SET read = ?, rating = ?, updated_at = ? WHERE id = ?").run(
        read === undefined ? row.read : Number(read),
        rating ?? row.rating,
        new Date().toISOString(),
        id,
      );
      return c.json(toVoicemail(findVoicemail(db, c.var.profile.id, id)));
    })
    .delete("/voicemails", (c) => {
      db.prepare("DELETE FROM voicemail WHERE profile_id = ?").run(c.var.profile.id);
      return c.json({ success: true });
    })
    .get("/voicemails/greeting/recording", () => {
      throw new Refusal(404, "voicemail_greeting_not_found_error");
    })
    .post("/voicemails/greeting/recording", (c) => c.json({ success: true }))
    .delete("/voicemails/greeting/recording", (c) => c.json({ success: true }))
    .get("/voicemails/recording/:id", (c) => {
      const recording = c.req.param("id");
      const own = db
        .prepare("SELECT 1 FROM voicemail WHERE recording_id = ? AND profile_id = ?")
        .get(recording, c.var.profile.id);
      if (!own || !isRecording(recording)) throw new Refusal(404, "voicemail_recording_not_found_error");
      return c.json({ recording_url: `${addressOfService(c, url)}/recordings/${recording}.wav` });
    })
    .get("/voicemails/transcription/:id", (c) => {
      const row = findVoicemail(db, c.var.profile.id, c.req.param("id"));
      if (row.pending_requests > 0) {
        db.prepare("UPDATE voicemail SET pending_requests = pending_requests - 1 WHERE id = ?").run(row.id);
        throw new Refusal(404, "voicemail_transcription_in_progress_error");
      }
      return c.json({
        transcription_status: row.transcription_status,
        transcription_text: row.transcription_text,
      });
    })
    .get("/voicemails/:id", (c) =>
      c.json(toVoicemail(findVoicemail(db, c.var.profile.id, c.req.param("id")))),
    )
    .delete("/voicemails/:id", (c) => {
      const row = findVoicemail(db, c.var.profile.id, c.req.param("id"));
      db.prepare("DELETE FROM voicemail WHERE id = ?").run(row.id);
      return c.json({ success: true });
    });
}
