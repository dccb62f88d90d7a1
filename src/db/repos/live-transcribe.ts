import type { DbHandle, Statements } from "#/src/platform/sqlite";
import { type LtMessageRow, type LtSessionRow, TABLE } from "../schema";
import { erase, upsert } from "./statements";
import { createTranscriptQueries } from "./transcripts";

const SESSION_COLUMNS = ["uid", "title", "userId", "createdAt"] as const;
const LINE_COLUMNS = ["uid", "sessionUid", "text", "userId", "createdAt"] as const;

const saveSessionRows = (statements: Statements, sessions: readonly LtSessionRow[]) =>
  upsert(
    statements,
    { table: TABLE.ltSessions, columns: SESSION_COLUMNS, replaced: ["title"] },
    sessions.map(({ uid, title = null, userId, createdAt }) => [uid, title, userId, createdAt]),
  );

export type LtSessionsRepo = ReturnType<typeof createLtSessionsRepo>;

export function createLtSessionsRepo(handle: DbHandle) {
  return {
    ...createTranscriptQueries<LtSessionRow>(handle, {
      table: TABLE.ltSessions,
      columns: SESSION_COLUMNS,
      owner: "userId",
      time: "createdAt",
      lines: TABLE.ltMessages,
      parent: "sessionUid",
    }),

    save: (session: LtSessionRow) => saveSessionRows(handle, [session]),

    saveBatch: (sessions: readonly LtSessionRow[]) =>
      handle.withTransaction((transaction) => saveSessionRows(transaction, sessions)),
  };
}

export type LtMessagesRepo = ReturnType<typeof createLtMessagesRepo>;

export function createLtMessagesRepo(handle: DbHandle) {
  return {
    /** In the order in which the lines were saved, not by time: the phone's clock may have been set back meanwhile. */
    getBySession: (sessionUid: string) =>
      handle.getAllAsync<LtMessageRow>(
        `SELECT ${LINE_COLUMNS.join(", ")} FROM ${TABLE.ltMessages} WHERE sessionUid = ? ORDER BY rowid`,
        [sessionUid],
      ),

    async saveBatch(lines: LtMessageRow[]): Promise<void> {
      if (lines.length === 0) return;
      await handle.withTransaction((transaction) =>
        upsert(
          transaction,
          { table: TABLE.ltMessages, columns: LINE_COLUMNS, replaced: ["text"] },
          lines.map((line) => [line.uid, line.sessionUid, line.text, line.userId, line.createdAt]),
        ),
      );
    },

    deleteBySession: (sessionUid: string, user: string) =>
      erase(handle, (statements) =>
        statements.runAsync(`DELETE FROM ${TABLE.ltMessages} WHERE sessionUid = ? AND userId = ?`, [
          sessionUid,
          user,
        ]),
      ),

    /** Deletes the user's lines in all sessions; the sessions themselves stay. */
    deleteAll: (user: string) =>
      erase(handle, (statements) =>
        statements.runAsync(`DELETE FROM ${TABLE.ltMessages} WHERE userId = ?`, [user]),
      ),
  };
}
