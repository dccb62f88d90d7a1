import type { DbHandle, Statements } from "#/src/platform/sqlite";
import { type CallMessageRow, type CallRow, TABLE } from "../schema";
import { saveMessageRows } from "./messages";
import { placeholders, upsert } from "./statements";
import { createTranscriptQueries } from "./transcripts";

const COLUMNS = [
  "uid",
  "userUid",
  "withNumber",
  "callSid",
  "startTime",
  "endTime",
  "transcriptsAvailable",
  "title",
] as const;

const saveCallRows = (statements: Statements, calls: readonly CallRow[]) =>
  upsert(
    statements,
    { table: TABLE.calls, columns: COLUMNS, replaced: ["endTime", "transcriptsAvailable", "title"] },
    calls.map((call) => [
      call.uid,
      call.userUid,
      call.withNumber ?? null,
      call.callSid ?? null,
      call.startTime,
      call.endTime ?? null,
      call.transcriptsAvailable ?? 0,
      call.title ?? null,
    ]),
  );

export type CallsRepo = ReturnType<typeof createCallsRepo>;

export function createCallsRepo(handle: DbHandle) {
  const saveLines = (call: CallRow, lines: CallMessageRow[], droppedUids: string[]) =>
    handle.withTransaction(async (transaction) => {
      await saveCallRows(transaction, [call]);
      for (const uid of droppedUids)
        await transaction.runAsync(`DELETE FROM ${TABLE.messages} WHERE uid = ?`, [uid]);
      await saveMessageRows(transaction, lines);
    });

  return {
    ...createTranscriptQueries<CallRow>(handle, {
      table: TABLE.calls,
      columns: COLUMNS,
      owner: "userUid",
      time: "startTime",
      lines: TABLE.messages,
      parent: "callUid",
      listed: "transcriptsAvailable = 1",
    }),

    async getAvailableTranscriptRowsByCallSids(user: string, callSids: string[]): Promise<CallRow[]> {
      const sids = [...new Set(callSids)].filter(Boolean);
      if (!user || sids.length === 0) return [];
      return handle.getAllAsync<CallRow>(
        `SELECT ${COLUMNS.join(", ")} FROM ${TABLE.calls}
         WHERE userUid = ? AND transcriptsAvailable = 1 AND callSid IN (${placeholders(sids)})`,
        [user, ...sids],
      );
    },

    save: (call: CallRow) => saveCallRows(handle, [call]),

    saveBatch: (calls: readonly CallRow[]) =>
      handle.withTransaction((transaction) => saveCallRows(transaction, calls)),

    /** Saves a call with its whole transcript. Only a call with at least one line is listed among the transcripts. */
    saveTranscript: (call: CallRow, lines: CallMessageRow[], droppedUids: string[] = []) =>
      saveLines({ ...call, transcriptsAvailable: lines.length > 0 ? 1 : 0 }, lines, droppedUids),

    /** During a call: saves the lines changed since the last save, and deletes those that were taken back. */
    saveProgress: (call: CallRow, changedLines: CallMessageRow[], droppedUids: string[]) =>
      saveLines({ ...call, transcriptsAvailable: 1 }, changedLines, droppedUids),

    markTranscriptsAvailable: (uid: string) =>
      handle.runAsync(`UPDATE ${TABLE.calls} SET transcriptsAvailable = 1 WHERE uid = ?`, [uid]),
  };
}
