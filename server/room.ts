import type { Db } from "./database";

/** The most rows that are kept of one user, far more than anybody needs. The oldest are deleted, to save the disk. */
const KEPT = [
  { table: "call", most: 2000 },
  { table: "support_message", most: 1000 },
  { table: "record", most: 100 },
  { table: "session", most: 100, owner: "userId" },
  // Devices only lose their user. The database then deletes them, unless they are blocked.
  { table: "device", most: 100, forget: "UPDATE device SET profile_id = NULL" },
];

export function makeRoom(db: Db): void {
  for (const { table, most, owner = "profile_id", forget = `DELETE FROM ${table}` } of KEPT)
    db.exec(`CREATE TEMP TRIGGER room_in_${table} AFTER INSERT ON ${table} BEGIN
      ${forget} WHERE rowid IN (
        SELECT rowid FROM ${table} WHERE ${owner} = new.${owner} ORDER BY rowid DESC LIMIT -1 OFFSET ${most});
    END`);
}
