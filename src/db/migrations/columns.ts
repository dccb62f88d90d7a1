import type { DbHandle } from "#/src/platform/sqlite";
import { TABLE } from "../schema";

type Table = (typeof TABLE)[keyof typeof TABLE];
type Kind = "text" | "number";

/** Earlier builds named their columns in snake case. */
const CANONICAL_COLUMN_RENAMES: readonly (readonly [table: Table, from: string, to: string, kind: Kind])[] = [
  [TABLE.calls, "user_uid", "userUid", "text"],
  [TABLE.calls, "with_number", "withNumber", "text"],
  [TABLE.calls, "call_sid", "callSid", "text"],
  [TABLE.calls, "start_time", "startTime", "number"],
  [TABLE.calls, "end_time", "endTime", "number"],
  [TABLE.calls, "transcripts_available", "transcriptsAvailable", "number"],
  [TABLE.messages, "call_uid", "callUid", "text"],
  [TABLE.messages, "user_id", "userId", "text"],
  [TABLE.messages, "created_at", "createdAt", "number"],
  [TABLE.voicemailTranscriptions, "user_id", "userId", "text"],
  [TABLE.voicemailTranscriptions, "transcription_text", "transcriptionText", "text"],
  [TABLE.ltSessions, "user_id", "userId", "text"],
  [TABLE.ltSessions, "created_at", "createdAt", "number"],
  [TABLE.ltMessages, "session_uid", "sessionUid", "text"],
  [TABLE.ltMessages, "user_id", "userId", "text"],
  [TABLE.ltMessages, "created_at", "createdAt", "number"],
];

const CANONICAL_COLUMNS: readonly (readonly [table: Table, column: string, definition: string])[] = [
  [TABLE.calls, "userUid", "TEXT"],
  [TABLE.calls, "withNumber", "TEXT"],
  [TABLE.calls, "callSid", "TEXT"],
  [TABLE.calls, "startTime", "INTEGER"],
  [TABLE.calls, "endTime", "INTEGER"],
  [TABLE.calls, "transcriptsAvailable", "INTEGER DEFAULT 0"],
  [TABLE.calls, "title", "TEXT"],
  [TABLE.messages, "callUid", "TEXT"],
  [TABLE.messages, "dtmf", "INTEGER"],
  [TABLE.messages, "text", "TEXT"],
  [TABLE.messages, "userId", "TEXT"],
  [TABLE.messages, "createdAt", "INTEGER"],
  [TABLE.messages, "position", "INTEGER"],
  [TABLE.voicemailTranscriptions, "userId", "TEXT"],
  [TABLE.voicemailTranscriptions, "transcriptionText", "TEXT"],
  [TABLE.ltSessions, "title", "TEXT"],
  [TABLE.ltSessions, "userId", "TEXT"],
  [TABLE.ltSessions, "createdAt", "INTEGER"],
  [TABLE.ltMessages, "sessionUid", "TEXT"],
  [TABLE.ltMessages, "text", "TEXT"],
  [TABLE.ltMessages, "userId", "TEXT"],
  [TABLE.ltMessages, "createdAt", "INTEGER"],
];

const TIMESTAMP_COLUMNS: readonly (readonly [table: Table, column: string])[] = [
  [TABLE.calls, "startTime"],
  [TABLE.calls, "endTime"],
  [TABLE.messages, "createdAt"],
  [TABLE.ltSessions, "createdAt"],
  [TABLE.ltMessages, "createdAt"],
];

/** Seconds reach this in the year 2286; anything above it counts milliseconds. */
const LAST_SECOND = 9_999_999_999;

/** By table. All at once: one question for each column would hold up a new database in a browser for half a second. */
async function getColumnNames(connection: DbHandle): Promise<Map<string, Set<string>>> {
  const columns = await connection.getAllAsync<{ table: string; name: string }>(`
    SELECT t.name AS "table", c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table'`);
  const names = new Map<string, Set<string>>();
  for (const { table, name } of columns) names.set(table, (names.get(table) ?? new Set()).add(name));
  return names;
}

export async function restoreCanonicalColumnNames(connection: DbHandle): Promise<void> {
  const names = await getColumnNames(connection);
  for (const [table, from, to, kind] of CANONICAL_COLUMN_RENAMES) {
    const columns = names.get(table);
    if (!columns?.has(from)) continue;
    if (columns.has(to)) {
      const unset = kind === "text" ? `(${to} IS NULL OR ${to} = '')` : `${to} IS NULL`;
      await connection.runAsync(`UPDATE ${table} SET ${to} = ${from} WHERE ${from} IS NOT NULL AND ${unset}`);
    } else {
      await connection.execAsync(`ALTER TABLE ${table} RENAME COLUMN ${from} TO ${to}`);
    }
  }
}

export async function ensureCanonicalColumns(connection: DbHandle): Promise<void> {
  const names = await getColumnNames(connection);
  for (const [table, column, definition] of CANONICAL_COLUMNS) {
    const columns = names.get(table);
    if (!columns || columns.has(column)) continue;
    await connection.execAsync(`ALTER TABLE ${table} ADD COLUMN ${column} ${definition}`);
  }
}

/** Milliseconds, dates and numbers kept as text all become epoch seconds; what can't be read stays as it is. */
export async function normalizeCanonicalTimestamps(connection: DbHandle): Promise<void> {
  const names = await getColumnNames(connection);
  for (const [table, column] of TIMESTAMP_COLUMNS) {
    if (!names.get(table)?.has(column)) continue;
    await connection.runAsync(`
      UPDATE ${table} SET ${column} = CASE
        WHEN typeof(${column}) IN ('integer', 'real') AND ${column} > ${LAST_SECOND}
          THEN CAST(${column} / 1000 AS INTEGER)
        WHEN typeof(${column}) = 'text' AND strftime('%s', ${column}) IS NOT NULL
          THEN CAST(strftime('%s', ${column}) AS INTEGER)
        WHEN typeof(${column}) = 'text' AND CAST(${column} AS INTEGER) > ${LAST_SECOND}
          THEN CAST(CAST(${column} AS INTEGER) / 1000 AS INTEGER)
        WHEN typeof(${column}) = 'text' AND CAST(${column} AS INTEGER) > 0
          THEN CAST(${column} AS INTEGER)
        ELSE ${column}
      END
      WHERE ${column} IS NOT NULL`);
  }
}
