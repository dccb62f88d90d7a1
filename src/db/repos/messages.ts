import type { DbHandle, Statements } from "#/src/platform/sqlite";
import { type CallMessageRow, TABLE } from "../schema";
import { erase, upsert } from "./statements";

const COLUMNS = ["uid", "callUid", "dtmf", "text", "userId", "createdAt", "position"] as const;

export const saveMessageRows = (statements: Statements, lines: CallMessageRow[]) =>
  upsert(
    statements,
    { table: TABLE.messages, columns: COLUMNS, replaced: ["text", "dtmf", "position"] },
    lines.map((line) => [
      line.uid,
      line.callUid,
      line.dtmf ?? 0,
      line.text ?? null,
      line.userId,
      line.createdAt,
      line.position ?? null,
    ]),
  );

export type MessagesRepo = ReturnType<typeof createMessagesRepo>;

export function createMessagesRepo(handle: DbHandle) {
  const deleteOfCall = (statements: Statements, callUid: string) =>
    statements.runAsync(`DELETE FROM ${TABLE.messages} WHERE callUid = ?`, [callUid]);

  return {
    /** Ordered by position; lines of older versions of the app have none and are ordered by time. */
    getByCall: (callUid: string) =>
      handle.getAllAsync<CallMessageRow>(
        `SELECT ${COLUMNS.join(", ")} FROM ${TABLE.messages} WHERE callUid = ?
         ORDER BY position, createdAt, rowid`,
        [callUid],
      ),

    async saveBatch(lines: CallMessageRow[]): Promise<void> {
      if (lines.length > 0)
        await handle.withTransaction((transaction) => saveMessageRows(transaction, lines));
    },

    deleteByCall: (callUid: string) => erase(handle, (statements) => deleteOfCall(statements, callUid)),

    async deleteByCallBatch(callUids: string[]): Promise<void> {
      if (callUids.length === 0) return;
      await erase(handle, async (transaction) => {
        for (const callUid of callUids) await deleteOfCall(transaction, callUid);
      });
    },

    /** Deletes every line that this user sent, also in calls that belong to another user. */
    deleteAll: (userId: string) =>
      erase(handle, (statements) =>
        statements.runAsync(`DELETE FROM ${TABLE.messages} WHERE userId = ?`, [userId]),
      ),
  };
}
