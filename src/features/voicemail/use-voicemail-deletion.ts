import { t } from "@lingui/core/macro";
import { useQueryClient } from "@tanstack/react-query";
import { useGetUser } from "#/src/api/queries/user";
import {
  getVoicemailsListFromCache,
  refetchVoicemailsList,
  useDeleteAllVoicemails,
  useDeleteSingleVoicemail,
} from "#/src/api/queries/voicemails";
import { useDbRepos } from "#/src/db/provider";
import type { VoicemailTranscriptionRow } from "#/src/db/schema";
import { toast } from "#/src/design-system/toast";
import { dismissNotifications } from "#/src/services/notifications/dismiss";
import { logger } from "./logger";
import { invalidateVoicemailTranscriptionPreviews } from "./transcription/previews";

const FAILURE_TOAST_ID = "voicemail-deletion";

/** Deletes voicemails, and with them the texts that the phone has kept. */
export function useVoicemailDeletion() {
  const { mutateAsync: deleteSingle } = useDeleteSingleVoicemail();
  const { mutateAsync: deleteAll } = useDeleteAllVoicemails();
  const { voicemailRepo } = useDbRepos();
  const { data: userId } = useGetUser((user) => user.id);
  const queryClient = useQueryClient();

  const changeTexts = (change: Promise<unknown>) =>
    change.then(
      () => invalidateVoicemailTranscriptionPreviews(queryClient, userId),
      (error) => logger.error("Failed to change kept transcriptions", { error }),
    );

  const forgetTexts = (user: string, ids?: string[]) =>
    ids ? Promise.all(ids.map((id) => voicemailRepo.delete(user, id))) : voicemailRepo.deleteAll(user);

  /** After a failure: saves the texts of those voicemails again that are still in the list. */
  const restoreTexts = async (texts: VoicemailTranscriptionRow[]) => {
    await refetchVoicemailsList();
    const left = new Set(getVoicemailsListFromCache().map(({ id }) => id));
    await changeTexts(Promise.all(texts.filter(({ uid }) => left.has(uid)).map(voicemailRepo.save)));
  };

  /** Answers whether the voicemails could be deleted. */
  const run = async (send: () => Promise<unknown>, ids: string[], isAll = false): Promise<boolean> => {
    const deleted = new Set(ids);
    // The texts are deleted before the answer comes: without a network, the app may be closed by then.
    const kept = userId ? voicemailRepo.getMany(userId, ids).catch(() => []) : undefined;
    if (userId) void changeTexts(forgetTexts(userId, isAll ? undefined : ids));
    void dismissNotifications(({ deepLink }) => deleted.has(String(deepLink).split("/voicemail/")[1] ?? ""));
    try {
      await send();
      return true;
    } catch {
      void kept?.then(restoreTexts);
      toast.error(t`Couldn't delete the voicemail. Please try again.`, { id: FAILURE_TOAST_ID });
      return false;
    }
  };

  return {
    deleteVoicemail: (id: string) => run(() => deleteSingle({ path: { id } }), [id]),
    deleteVoicemails: (ids: string[]) => run(() => deleteAll({ ids }), ids),
    deleteAllVoicemails() {
      const ids = getVoicemailsListFromCache().map(({ id }) => id);
      return run(() => deleteAll({ ids, isAll: true }), ids, true);
    },
  };
}
