import type { DbHandle } from "#/src/platform/sqlite";
import { tellsDamage } from "#/src/platform/sqlite/handle";
import { DB_NAME, TABLE } from "../schema";
import type { MigrationOptions } from "./runner";

const SOURCE = "preprod_data";
const { ltSessions: SESSIONS, ltMessages: MESSAGES } = TABLE;
const DELETED = "_lt_deleted";

const quoteSqlString = (text: string): string => text.replaceAll("'", "''");

async function tableExistsInSchema(connection: DbHandle, schema: string, table: string): Promise<boolean> {
  const sql = `SELECT name FROM ${schema}.sqlite_master WHERE type = 'table' AND name = ?`;
  return (await connection.getFirstAsync(sql, [table])) !== null;
}

/** Before live transcripts had a file of their own, test builds kept them beside the calls. */
export async function importPreproductionLtRowsFromDataDb(
  connection: DbHandle,
  { databaseDirectory }: MigrationOptions,
): Promise<void> {
  if (!databaseDirectory) throw new Error("databaseDirectory is required for pre-production LT import");
  const path = `${databaseDirectory.replace(/\/+$/, "")}/${DB_NAME}`;
  try {
    await connection.execAsync(`ATTACH DATABASE '${quoteSqlString(path)}' AS ${SOURCE}`);
    await moveRows(connection);
  } catch (error) {
    // Trying again at the next start wouldn't help: a damaged file stays unreadable.
    if (!tellsDamage(error)) throw error;
  } finally {
    await connection.execAsync(`DETACH DATABASE ${SOURCE}`).catch(() => {});
  }
}

async function moveRows(connection: DbHandle): Promise<void> {
  if (!(await tableExistsInSchema(connection, SOURCE, SESSIONS))) return;
  const hasMessages = await tableExistsInSchema(connection, SOURCE, MESSAGES);
  const hasDeleted = await tableExistsInSchema(connection, SOURCE, DELETED);
  const deleted = `(SELECT uid FROM ${SOURCE}.${DELETED})`;

  await connection.withTransaction(async (transaction) => {
    await transaction.runAsync(`
      INSERT OR IGNORE INTO ${SESSIONS} (uid, title, userId, createdAt)
      SELECT uid, title, userId, createdAt FROM ${SOURCE}.${SESSIONS}
      WHERE ${hasDeleted ? `uid NOT IN ${deleted}` : "true"}
      ON CONFLICT(uid) DO UPDATE SET
        title = excluded.title, userId = excluded.userId, createdAt = excluded.createdAt`);
    if (hasMessages) {
      // A line without a time takes its session's: the table here requires one, and the source is dropped below.
      await transaction.runAsync(`
        INSERT OR IGNORE INTO ${MESSAGES} (uid, sessionUid, text, userId, createdAt)
        SELECT line.uid, line.sessionUid, line.text, line.userId, COALESCE(line.createdAt, session.createdAt, 0)
        FROM ${SOURCE}.${MESSAGES} AS line JOIN main.${SESSIONS} AS session ON session.uid = line.sessionUid
        WHERE ${hasDeleted ? `line.sessionUid NOT IN ${deleted}` : "true"}
        ORDER BY line.rowid
        ON CONFLICT(uid) DO UPDATE SET
          sessionUid = excluded.sessionUid, text = excluded.text,
          userId = excluded.userId, createdAt = excluded.createdAt`);
      if (hasDeleted) await transaction.runAsync(`DELETE FROM ${MESSAGES} WHERE sessionUid IN ${deleted}`);
      await transaction.execAsync(`DROP TABLE IF EXISTS ${SOURCE}.${MESSAGES}`);
    }
    if (hasDeleted) await transaction.runAsync(`DELETE FROM ${SESSIONS} WHERE uid IN ${deleted}`);
    await transaction.execAsync(`DROP TABLE IF EXISTS ${SOURCE}.${DELETED}`);
    await transaction.execAsync(`DROP TABLE IF EXISTS ${SOURCE}.${SESSIONS}`);
  });
}
