import type { SQLiteDatabase, SQLiteExecuteAsyncResult } from "expo-sqlite";
import type { SqlValue, Statements } from "./contract";

export function fromExpo(database: SQLiteDatabase): Statements {
  /** The library's own short forms hide why a statement failed: they only report that it couldn't be closed. */
  async function run<Row, Answer>(
    sql: string,
    params: SqlValue[],
    read: (result: SQLiteExecuteAsyncResult<Row>) => Promise<Answer>,
  ): Promise<Answer> {
    const statement = await database.prepareAsync(sql);
    try {
      return await read(await statement.executeAsync<Row>(params));
    } finally {
      await statement.finalizeAsync().catch(() => {});
    }
  }

  return {
    getAllAsync: <Row>(sql: string, params: SqlValue[] = []) =>
      run<Row, Row[]>(sql, params, (result) => result.getAllAsync()),
    getFirstAsync: <Row>(sql: string, params: SqlValue[] = []) =>
      run<Row, Row | null>(sql, params, (result) => result.getFirstAsync()),
    runAsync: (sql, params = []) => run(sql, params, async () => {}),
    execAsync: (script) => database.execAsync(script),
  };
}
