import type { Db } from "./database";

/** What the service takes in without acting on it, kept so that people and tests can read it. */
export type RecordKind =
  "analytics" | "push-event" | "waitlist" | "consent-email" | "consent-paper" | "account-deletion";

export function addRecord(db: Db, kind: RecordKind, body: unknown): void {
  db.prepare("INSERT INTO record (kind, at, body) VALUES (?, ?, ?)").run(
    kind,
    new Date().toISOString(),
    JSON.stringify(body),
  );
}

export function readRecords(db: Db, kind: string): unknown[] {
  return db
    .prepare<[string], { body: string }>("SELECT body FROM record WHERE kind = ? ORDER BY id")
    .all(kind)
    .map((row) => JSON.parse(row.body));
}
