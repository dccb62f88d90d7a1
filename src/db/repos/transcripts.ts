import type { DbHandle, SqlValue } from "#/src/platform/sqlite";
import { erase, placeholders } from "./statements";

/** The last row of the previous page. */
export interface TranscriptsCursor {
  timestamp: number;
  uid: string;
}

export interface TranscriptListOptions {
  cursor?: TranscriptsCursor;
  limit?: number;
}

interface TranscriptTables {
  table: string;
  columns: readonly string[];
  owner: string;
  time: string;
  lines: string;
  /** The column of `lines` that holds the uid of their transcript. */
  parent: string;
  /** SQL condition: other rows are neither listed nor counted, and "delete all" leaves them. */
  listed?: string;
}

/** The queries that calls and live transcripts share: both are rows with an owner, a time, a title and lines. */
export function createTranscriptQueries<Row>(handle: DbHandle, tables: TranscriptTables) {
  const { table, owner, time, lines, parent } = tables;
  const columns = tables.columns.join(", ");
  const ofUser = [`${owner} = ?`, tables.listed].filter(Boolean).join(" AND ");

  /** Deletes the lines first: the foreign key allows no line without its transcript. */
  const deleteWhere = (condition: string, params: SqlValue[]) =>
    erase(handle, async (transaction) => {
      await transaction.runAsync(
        `DELETE FROM ${lines} WHERE ${parent} IN (SELECT uid FROM ${table} WHERE ${condition})`,
        params,
      );
      await transaction.runAsync(`DELETE FROM ${table} WHERE ${condition}`, params);
    });

  return {
    /** Newest first. */
    async getByUser(user: string, { cursor, limit }: TranscriptListOptions = {}): Promise<Row[]> {
      if (!user) return [];
      let sql = `SELECT ${columns} FROM ${table} WHERE ${ofUser}`;
      const params: SqlValue[] = [user];
      if (cursor) {
        // The bound on the time alone lets the index start at the page instead of at the newest row.
        sql += ` AND ${time} <= ? AND (${time} < ? OR uid < ?)`;
        params.push(cursor.timestamp, cursor.timestamp, cursor.uid);
      }
      sql += ` ORDER BY ${time} DESC, uid DESC`;
      if (limit !== undefined) {
        sql += " LIMIT ?";
        params.push(limit);
      }
      return handle.getAllAsync<Row>(sql, params);
    },

    async countByUser(user: string): Promise<number> {
      if (!user) return 0;
      const sql = `SELECT COUNT(*) AS count FROM ${table} WHERE ${ofUser}`;
      return (await handle.getFirstAsync<{ count: number }>(sql, [user]))?.count ?? 0;
    },

    getById: (uid: string) =>
      handle.getFirstAsync<Row>(`SELECT ${columns} FROM ${table} WHERE uid = ?`, [uid]),

    updateTitle: (uid: string, title: string | null) =>
      handle.runAsync(`UPDATE ${table} SET title = ? WHERE uid = ?`, [title, uid]),

    delete: (uid: string, user: string) => deleteWhere(`uid = ? AND ${owner} = ?`, [uid, user]),

    async deleteBatch(uids: string[], user: string): Promise<void> {
      if (uids.length === 0) return;
      await deleteWhere(`${owner} = ? AND uid IN (${placeholders(uids)})`, [user, ...uids]);
    },

    deleteAllExcept: (user: string, keep: string[]) =>
      keep.length === 0
        ? deleteWhere(ofUser, [user])
        : deleteWhere(`${ofUser} AND uid NOT IN (${placeholders(keep)})`, [user, ...keep]),

    deleteAll: (user: string) => deleteWhere(ofUser, [user]),
    /** Deletes the user's rows that are not listed, too. */
    forgetUser: (user: string) => deleteWhere(`${owner} = ?`, [user]),
  };
}
