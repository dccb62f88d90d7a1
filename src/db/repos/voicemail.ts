/*
 * Reads, writes and deletes a user's transcriptions in the voicemail table. Reads run straight on
 * the handle, while saving goes through upsert and deleting through erase. Reads and deletes by
 * uid name the owner as well, so a uid that belongs to another user matches no row.
 */
import type { DbHandle } from "#/src/platform/sqlite";
import { TABLE, type VoicemailTranscriptionRow } from "../schema";
import { erase, placeholders, upsert } from "./statements";

const COLUMNS = ["uid", "userId", "transcriptionText"] as const;
const SELECT = `SELECT ${COLUMNS.join(", ")} FROM ${TABLE.voicemailTranscriptions}`;

export type VoicemailRepo = ReturnType<typeof createVoicemailRepo>;

/** Finished transcriptions of voicemails, kept on the phone. */
export function createVoicemailRepo(handle: DbHandle) {
  return {
    get: (user: string, id: string) =>
      handle.getFirstAsync<VoicemailTranscriptionRow>(`${SELECT} WHERE uid = ? AND userId = ?`, [id, user]),

    // The query has no ORDER BY and an id without a row is left out, so match the results by uid,
    // not by position.
    async getMany(user: string, ids: string[]): Promise<VoicemailTranscriptionRow[]> {
      if (ids.length === 0) return [];
      return handle.getAllAsync(`${SELECT} WHERE userId = ? AND uid IN (${placeholders(ids)})`, [
        user,
        ...ids,
      ]);
    },

    // Of the three columns only the text is named as replaced, and a missing text is passed on as
    // null.
    save: ({ uid, userId, transcriptionText = null }: VoicemailTranscriptionRow) =>
      upsert(
        handle,
        { table: TABLE.voicemailTranscriptions, columns: COLUMNS, replaced: ["transcriptionText"] },
        [[uid, userId, transcriptionText]],
      ),

    delete: (user: string, id: string) =>
      erase(handle, (statements) =>
        statements.runAsync(`DELETE FROM ${TABLE.voicemailTranscriptions} WHERE uid = ? AND userId = ?`, [
          id,
          user,
        ]),
      ),

    deleteAll: (user: string) =>
      erase(handle, (statements) =>
        statements.runAsync(`DELETE FROM ${TABLE.voicemailTranscriptions} WHERE userId = ?`, [user]),
      ),
  };
}
