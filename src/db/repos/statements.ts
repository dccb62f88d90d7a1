import type { DbHandle, SqlValue, Statements } from "#/src/platform/sqlite";

export const placeholders = (values: readonly unknown[]): string => values.map(() => "?").join(", ");

/** The most values that one statement may carry. SQLite itself accepts 32,766. */
const MAX_VALUES = 999;

interface Upsert {
  table: string;
  columns: readonly string[];
  /** The columns that a second save of the same uid replaces; all others keep their first value. */
  replaced: readonly string[];
}

/** Saves rows in their order, many with each statement, since a long transcript has thousands of lines. */
export async function upsert(
  statements: Statements,
  { table, columns, replaced }: Upsert,
  rows: readonly SqlValue[][],
): Promise<void> {
  const rowsAtOnce = Math.floor(MAX_VALUES / columns.length);
  const row = `(${placeholders(columns)})`;
  const updates = replaced.map((column) => `${column} = excluded.${column}`).join(", ");
  for (let start = 0; start < rows.length; start += rowsAtOnce) {
    const some = rows.slice(start, start + rowsAtOnce);
    await statements.runAsync(
      `INSERT INTO ${table} (${columns.join(", ")}) VALUES ${some.map(() => row).join(", ")}
       ON CONFLICT(uid) DO UPDATE SET ${updates}`,
      some.flat(),
    );
  }
}

/** Deletes rows, then also empties SQLite's write-ahead log, which may still hold their text. */
export async function erase(
  handle: DbHandle,
  deletion: (statements: Statements) => Promise<void>,
): Promise<void> {
  await handle.withTransaction(deletion);
  // If this fails, the rows are deleted all the same, and the next deletion empties the log.
  await handle.runAsync("PRAGMA wal_checkpoint(TRUNCATE)").catch(() => {});
}
