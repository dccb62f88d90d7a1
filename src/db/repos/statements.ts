import type { DbHandle, SqlValue, Statements } from "#/src/platform/sqlite";

export const placeholders = (values: readonly unknown[]): string => values.map(() => "?").join(", ");

/** In one statement; SQLite itself accepts 32,766. */
const MAX_VALUES = 999;

interface Upsert {
  table: string;
  columns: readonly string[];
  /** What a second save of the same uid replaces; every other column keeps its first value. */
  replaced: readonly string[];
}

/** Saves rows in their order, as many in one statement as it takes: a long transcript has thousands of lines. */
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

/** Deletes for good: what was written lately also stands in the log beside the file. */
export async function erase(
  handle: DbHandle,
  deletion: (statements: Statements) => Promise<void>,
): Promise<void> {
  await handle.withTransaction(deletion);
  // The rows are gone all the same; the next deletion tries again.
  await handle.runAsync("PRAGMA wal_checkpoint(TRUNCATE)").catch(() => {});
}
