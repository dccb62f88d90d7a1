import { createQueue } from "#/packages/core/queue";
import type { DbHandle, Statements } from "./contract";

/** Whether SQLite's message says that the file is damaged. */
export const tellsDamage = (error: unknown): boolean =>
  /file is not a database|database disk image is malformed/.test(String(error));

/** Checks the whole file: damage behind the first page isn't noticed at opening, but would fail later statements. */
async function isSound(statements: Statements): Promise<boolean> {
  try {
    const answer = await statements.getFirstAsync<{ quick_check: string }>("PRAGMA quick_check(1)");
    return answer?.quick_check === "ok";
  } catch (error) {
    if (tellsDamage(error)) return false;
    throw error;
  }
}

/** Leaves a damaged file as it is, and opens the next one instead: "data.db", "data-2.db" and so on. */
export async function openUndamaged(
  open: (name: string) => Promise<Statements>,
  name: string,
): Promise<Statements> {
  for (let number = 1; ; number++) {
    const statements = await open(number === 1 ? name : name.replace(/(?=\.db$)/, `-${number}`));
    if (await isSound(statements)) return statements;
  }
}

/** Opens the file for the first statement. If that fails, the statement fails, and the next one tries again. */
export function createDbHandle(open: () => Promise<Statements>): DbHandle {
  let connection: Promise<Statements> | undefined;
  const inOrder = createQueue();

  const connect = () => {
    connection ??= open().catch((error) => {
      connection = undefined;
      throw error;
    });
    return connection;
  };

  const enqueue = <Result>(work: (statements: Statements) => Promise<Result>): Promise<Result> =>
    inOrder(() => connect().then(work));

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
