import { EventEmitter } from "node:events";
import { type Db, tryToWrite } from "./database";

const DAY_MS = 24 * 3600 * 1000;
export const SESSION_MS = 90 * DAY_MS;

export const isSignedIn = (db: Db, sessionId: string): boolean =>
  db.prepare("SELECT 1 FROM session WHERE id = ?").get(sessionId) !== undefined;

/**
 * Emits the user's id whenever one of their sessions has ended, for whatever reason but the account's deletion: then
 * the phone that asked for it still waits for the answer.
 */
export function tellSessionEnds(db: Db): EventEmitter {
  const ends = new EventEmitter().setMaxListeners(0);
  db.function("tell_session_end", (userId) => void setImmediate(() => ends.emit(String(userId))));
  db.exec(`CREATE TEMP TRIGGER session_end AFTER DELETE ON session
    WHEN NOT EXISTS (SELECT 1 FROM session_of_deleted_user WHERE token = old.token)
    BEGIN SELECT tell_session_end(old.userId); END`);
  return ends;
}

/** Called whenever a phone fetches a token, so that its session doesn't expire. Saves this once a day. */
export function prolong(db: Db, { id, updatedAt }: { id: string; updatedAt: Date }): void {
  const now = Date.now();
  if (now - updatedAt.getTime() < DAY_MS) return;
  const times = [now + SESSION_MS, now].map((time) => new Date(time).toISOString());
  tryToWrite(() => {
    db.prepare("UPDATE session SET expiresAt = ?, updatedAt = ? WHERE id = ?").run(...times, id);
    // Deletes expired sessions, whose phones never came back.
    db.prepare("DELETE FROM session WHERE expiresAt < ?").run(times[1]);
  });
}

/** Called before a user is deleted. Their other phones will still send these sessions, and must learn the reason. */
export function rememberSessions(db: Db, userId: string): void {
  db.prepare("DELETE FROM session_of_deleted_user WHERE expires_at < ?").run(new Date().toISOString());
  db.prepare("INSERT INTO session_of_deleted_user SELECT token, expiresAt FROM session WHERE userId = ?").run(
    userId,
  );
}

export function isOfDeletedUser(db: Db, authorization: string | null | undefined): boolean {
  const token = /^Bearer ([^.]+)/i.exec(authorization ?? "")?.[1];
  return (
    token !== undefined &&
    db.prepare("SELECT 1 FROM session_of_deleted_user WHERE token = ?").get(token) !== undefined
  );
}
