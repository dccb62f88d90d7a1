export type SqlValue = string | number | null;

/** The statements that run on one open file; a failure carries SQLite's own message. */
export interface Statements {
  getAllAsync<Row>(sql: string, params?: SqlValue[]): Promise<Row[]>;
  getFirstAsync<Row>(sql: string, params?: SqlValue[]): Promise<Row | null>;
  runAsync(sql: string, params?: SqlValue[]): Promise<void>;
  /** Runs each statement of a script in order and stops at the first that fails. */
  execAsync(script: string): Promise<void>;
}

/** One database file. Statements run in order, and none runs in the middle of another caller's transaction. */
export interface DbHandle extends Statements {
  /**
   * Commits when the callback completes and rolls back when it fails. Inside, use the statements it is given:
   * the handle itself would wait for the transaction to end.
   */
  withTransaction(work: (transaction: Statements) => Promise<void>): Promise<void>;
}
