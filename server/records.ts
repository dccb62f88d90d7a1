import type { Db } from "./database";

/** What the service takes in without acting on it, kept so that people and tests can read it. */
export type RecordKind =
  "analytics" | "push-event" | "waitlist" | "consent-email" | "consent-paper" | "account-deletion";

/** Only the latest of each kind are kept. Anybody can send them, and they must not fill the disk. */
const MOST_OF_A_KIND = 10_000;

/** Records with a `profileId` are deleted together with the user's account. */
export function addRecords(db: Db, kind: RecordKind, bodies: unknown[], profileId: string | null = null) {
  const add = db.prepare("INSERT INTO record (kind, at, body, profile_id) VALUES (?, ?, ?, ?)");
  const trim = db.prepare(
    `DELETE FROM record WHERE kind = @kind AND id <=
       (SELECT id FROM record WHERE kind = @kind ORDER BY id DESC LIMIT 1 OFFSET ${MOST_OF_A_KIND})`,
  );
  db.transaction(() => {
    for (const body of bodies) add.run(kind, new Date().toISOString(), JSON.stringify(body), profileId);
    trim.run({ kind });
  })();
}

export function readRecords(db: Db, kind: string): unknown[] {
  return db
    .prepare<[string], { body: string }>("SELECT body FROM record WHERE kind = ? ORDER BY id")
    .all(kind)
    .map((row) => JSON.parse(row.body));
}
