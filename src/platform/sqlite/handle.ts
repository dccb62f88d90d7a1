import { createQueue } from "#/packages/core/queue";
import type { DbHandle, Statements } from "./contract";

/** SQLite's own words for a file that nothing can be read from any more. */
export const tellsDamage = (error: unknown): boolean =>
  /file is not a database|database disk image is malformed/.test(String(error));

/** Reads the whole file: damage behind its first page would otherwise be met by every later statement. */
async function isSound(statements: Statements): Promise<boolean> {
  try {
    const answer = await statements.getFirstAsync<{ quick_check: string }>("PRAGMA quick_check(1)");
    return answer?.quick_check === "ok";
  } catch (error) {
    if (tellsDamage(error)) return false;
    throw error;
  }
}

/** A damaged file stays where it lies, and the next of its series takes its place: "data.db", "data-2.db" and so on. */
export async function openUndamaged(
  open: (name: string) => Promise<Statements>,
  name: string,
): Promise<Statements> {
  for (let number = 1; ; number++) {
    const statements = await open(number === 1 ? name : name.replace(/(?=\.db$)/, `-${number}`));
    if (await isSound(statements)) return statements;
  }
}

/** The file is opened when its first statement comes; a failed opening fails that statement and is tried again. */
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
