import { Hono } from "hono";
import { cors } from "hono/cors";
import { z } from "zod";
import { wait } from "#/packages/core/wait";
import type { Db } from "../database";
import { turn } from "../in-turn";
import { findProfile, type Profile } from "../profiles";
import { Refusal, readBody } from "../refusal";
import { supportPage } from "../support-page";
import { addressOfService, type Service, type SignedIn } from "./context";

const REPLY_MS = 1800;
const AGENT = "Dana";
const REPLIES = [
  "Thanks for writing! I'm looking into it and will be right back.",
  "I see. Could you tell me which phone you use, and when you noticed it first?",
  "Got it, that helps. I've passed it on, and you'll hear from us by tomorrow.",
];

interface Message {
  id: number;
  author: "user" | "agent";
  text: string;
}

/** The user of a support page, found by the session's id: the page may stay open until all its tokens have expired. */
function ownerOf(db: Db, ticket: string): Profile | undefined {
  return db
    .prepare<[string, string], Profile>(
      "SELECT profile.* FROM profile JOIN session ON userId = auth_id WHERE session.id = ? AND expiresAt > ?",
    )
    .get(ticket, new Date().toISOString());
}

export function support({ url }: Service) {
  return new Hono<SignedIn>().get("/support/intercom", (c) => {
    const { mode = "home", text = "" } = c.req.query();
    const action = `${addressOfService(c, url)}/support/messages`;
    return c.html(supportPage({ mode, text, ticket: c.var.sessionId, action, agent: AGENT }));
  });
}

export function supportMessages({ db, heartbeat }: Service) {
  const app = new Hono().use("/support/messages", cors());
  app.get("/support/messages", async (c) => {
    const profile = ownerOf(db, c.req.query("ticket") ?? "");
    if (!profile) throw new Refusal(401, "unauthorized_error", "unknown_ticket");
    await turn(profile.id);
    return c.json(
      db
        .prepare<[string, number], Message>(
          "SELECT id, author, text FROM support_message WHERE profile_id = ? AND id > ? ORDER BY id",
        )
        .all(profile.id, Number(c.req.query("after") ?? 0)),
    );
  });
  return app.post("/support/messages", async (c) => {
    const { ticket, text } = await readBody(
      c,
      z.object({ ticket: z.string(), text: z.string().trim().min(1).max(5000) }),
    );
    const profile = ownerOf(db, ticket);
    if (!profile) throw new Refusal(401, "unauthorized_error", "unknown_ticket");
    const add = db.prepare("INSERT INTO support_message (profile_id, author, text) VALUES (?, ?, ?)");
    const { lastInsertRowid: id } = add.run(profile.id, "user", text);
    await wait(REPLY_MS);
    if (!findProfile(db, profile.id)) throw new Refusal(401, "unauthorized_error", "account_deleted");
    const count = db
      .prepare<[string], number>(
        "SELECT count(*) FROM support_message WHERE profile_id = ? AND author = 'agent'",
      )
      .pluck()
      .get(profile.id);
    const reply = REPLIES[(count ?? 0) % REPLIES.length] ?? "";
    add.run(profile.id, "agent", reply);
    heartbeat.send(profile.id, "user.support_new_reply", {
      user_id: profile.id,
      conversation_id: profile.id,
      message: reply,
      author_name: AGENT,
      author_type: "admin",
    });
    return c.json({ id });
  });
}
