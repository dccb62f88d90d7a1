import type { Database, Host, Statement } from "./host";
import { later } from "./runtime";

type Values = Record<string, unknown>;

export function createSqlite(host: Host) {
  class NativeStatement extends globalThis.expo.SharedObject {
    statement?: Statement;
    private rows: unknown[][] = [];

    runSync(_database: object, params: Values, blobs: Values, asArray: boolean) {
      const result = this.statement?.run(Object.entries({ ...params, ...blobs }), !asArray);
      this.rows = Array.from(result?.rows ?? [], (row) => Array.from(row));
      const { lastInsertRowId, changes } = result ?? {};
      return { lastInsertRowId, changes, firstRowValues: this.rows.shift() ?? [] };
    }
    runAsync(database: object, params: Values, blobs: Values, asArray: boolean) {
      return later(host, () => this.runSync(database, params, blobs, asArray));
    }
    stepAsync() {
      return later(host, () => this.rows.shift() ?? null);
    }
    getAllAsync() {
      return later(host, () => this.rows.splice(0));
    }
    resetAsync() {
      return later(host, () => {});
    }
    getColumnNamesAsync() {
      return later(host, () => Array.from(this.statement?.columns() ?? []));
    }
    finalizeAsync() {
      return later(host, () => {});
    }
  }

  class NativeDatabase extends globalThis.expo.SharedObject {
    private database?: Database;
    constructor(private file: string) {
      super();
    }
    initSync() {
      this.database = host.openDatabase(this.file);
    }
    initAsync() {
      return later(host, () => this.initSync());
    }
    execAsync(source: string) {
      return later(host, () => this.database?.exec(source));
    }
    prepareAsync(statement: NativeStatement, source: string) {
      return later(host, () => {
        statement.statement = this.database?.prepare(source);
      });
    }
    isInTransactionAsync() {
      return later(host, () => this.database?.inTransaction());
    }
    closeAsync() {
      return later(host, () => this.database?.close());
    }
  }
  return { NativeDatabase, NativeStatement };
}
