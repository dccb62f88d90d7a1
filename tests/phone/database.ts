import { mkdirSync } from "node:fs";
import path from "node:path";
import Sqlite from "better-sqlite3";
import type { Database } from "./native/host";

/** SQLite as expo-sqlite has it. */
export function openDatabase(name: string, killed: AbortSignal): Database {
  const file = name.replace(/^file:\/\//, "");
  mkdirSync(path.dirname(file), { recursive: true });
  const database = new Sqlite(file);
  database.pragma("foreign_keys = OFF");
  killed.addEventListener("abort", () => database.close());
  return {
    exec: (source) => void database.exec(source),
    inTransaction: () => database.inTransaction,
    close: () => void database.close(),
    prepare(source) {
      const statement = database.prepare(source);
      return {
        columns: () => (statement.reader ? statement.columns().map(({ name: column }) => column) : []),
        run(bound, isNamed) {
          const entries = Array.from(bound, ([key, value]) => [key.replace(/^[$:@]/, ""), value] as const);
          const values = isNamed ? [Object.fromEntries(entries)] : entries.map(([, value]) => value);
          if (statement.reader)
            return { rows: statement.raw().all(...values) as unknown[][], changes: 0, lastInsertRowId: 0 };
          const { changes, lastInsertRowid } = statement.run(...values);
          return { rows: [], changes, lastInsertRowId: Number(lastInsertRowid) };
        },
      };
    },
  };
}
