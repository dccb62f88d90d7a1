import Database from "better-sqlite3";
import type { DbHandle, Statements } from "./contract";
import { createDbHandle, openUndamaged } from "./handle";

/** For tests and tools that run outside an app: the same handle over a real file. */
export function openNodeDatabase(path: string): DbHandle & { close(): void } {
  const opened: Database.Database[] = [];
  const open = async (file: string): Promise<Statements> => {
    const database = new Database(file);
    opened.push(database);
    // The same setting as on phones and in browsers.
    database.pragma("foreign_keys = OFF");
    return {
      getAllAsync: async <Row>(sql: string, params: unknown[] = []) => {
        const statement = database.prepare<unknown[], Row>(sql);
        if (statement.reader) return statement.all(...params);
        statement.run(...params);
        return [];
      },
      getFirstAsync: async <Row>(sql: string, params: unknown[] = []) =>
        database.prepare<unknown[], Row>(sql).get(...params) ?? null,
      runAsync: async (sql, params = []) => void database.prepare(sql).run(...params),
      execAsync: async (script) => void database.exec(script),
    };
  };
  return {
    ...createDbHandle(() => openUndamaged(open, path)),
    close() {
      for (const database of opened) database.close();
    },
  };
}
