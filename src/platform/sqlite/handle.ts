import type { DbHandle, Statements } from "./contract";

/** The file is opened when its first statement comes; a failed opening fails that statement and is tried again. */
export function createDbHandle(open: () => Promise<Statements>): DbHandle {
  let connection: Promise<Statements> | undefined;
  let last: Promise<unknown> = Promise.resolve();

  const connect = () => {
    connection ??= open().catch((error) => {
      connection = undefined;
      throw error;
    });
    return connection;
  };

  const enqueue = <Result>(work: (statements: Statements) => Promise<Result>): Promise<Result> => {
    const result = last.then(connect).then(work);
    last = result.catch(() => {});
    return result;
  };

  return {
    getAllAsync: (sql, params) => enqueue((statements) => statements.getAllAsync(sql, params)),
    getFirstAsync: (sql, params) => enqueue((statements) => statements.getFirstAsync(sql, params)),
    runAsync: (sql, params) => enqueue((statements) => statements.runAsync(sql, params)),
    execAsync: (script) => enqueue((statements) => statements.execAsync(script)),
    withTransaction: (work) =>
      enqueue(async (statements) => {
        await statements.execAsync("BEGIN");
        try {
          await work(statements);
          await statements.execAsync("COMMIT");
        } catch (error) {
          // SQLite has ended some failed transactions by itself; then there is nothing left to roll back.
          await statements.execAsync("ROLLBACK").catch(() => {});
          throw error;
        }
      }),
  };
}
