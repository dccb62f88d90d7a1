import { t } from "@lingui/core/macro";
import { useQueryClient } from "@tanstack/react-query";
import { useGetUser } from "#/src/api/queries/user";
import { useDeleteAllVoicemails, useDeleteSingleVoicemail } from "#/src/api/queries/voicemails";
import { useDbRepos } from "#/src/db/provider";
import { toast } from "#/src/design-system/toast";
import { logger } from "./logger";
import { invalidateVoicemailTranscriptionPreviews } from "./transcription/previews";

const FAILURE_TOAST_ID = "voicemail-deletion";

/** Deletes voicemails, and with them the texts that the phone has kept. Answers whether that succeeded. */
export function useVoicemailDeletion() {
  const { mutateAsync: deleteSingle } = useDeleteSingleVoicemail();
  const { mutateAsync: deleteEverything } = useDeleteAllVoicemails();
  const { voicemailRepo } = useDbRepos();
  const { data: userId } = useGetUser((user) => user.id);
  const queryClient = useQueryClient();

  const remove = async (
    request: () => Promise<unknown>,
    forget: (userId: string) => Promise<unknown>,
    failure: string,
  ): Promise<boolean> => {
    try {
      await request();
    } catch {
      toast.error(failure, { id: FAILURE_TOAST_ID });
      return false;
    }
    if (userId) {
      forget(userId).then(
        () => invalidateVoicemailTranscriptionPreviews(queryClient, userId),
        (error) => logger.error("Failed to forget transcriptions", { error }),
      );
    }
    return true;
  };

  return {
    deleteVoicemail: (id: string) =>
      remove(
        () => deleteSingle({ path: { id } }),
        (user) => voicemailRepo.delete(user, id),
        t`Couldn't delete the voicemail. Please try again.`,
      ),
    deleteAllVoicemails: () =>
      remove(
        () => deleteEverything({}),
        (user) => voicemailRepo.deleteAll(user),
        t`Couldn't delete your voicemails. Please try again.`,
      ),
  };
}
