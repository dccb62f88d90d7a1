import { t } from "@lingui/core/macro";
import { useQueryClient } from "@tanstack/react-query";
import { useGetUser } from "#/src/api/queries/user";
import { useDeleteSingleVoicemail } from "#/src/api/queries/voicemails";
import { useDbRepos } from "#/src/db/provider";
import { toast } from "#/src/design-system/toast";
import { dismissNotifications } from "#/src/services/notifications/dismiss";
import { logger } from "./logger";
import { invalidateVoicemailTranscriptionPreviews } from "./transcription/previews";

const FAILURE_TOAST_ID = "voicemail-deletion";

/** Deletes a voicemail, and with it the text that the phone has kept. Answers whether that succeeded. */
export function useVoicemailDeletion() {
  const { mutateAsync: deleteSingle } = useDeleteSingleVoicemail();
  const { voicemailRepo } = useDbRepos();
  const { data: userId } = useGetUser((user) => user.id);
  const queryClient = useQueryClient();

  const changeTexts = (change: Promise<unknown>) =>
    change.then(
      () => invalidateVoicemailTranscriptionPreviews(queryClient, userId),
      (error) => logger.error("Failed to change kept transcriptions", { error }),
    );

  return async function deleteVoicemail(id: string): Promise<boolean> {
    // Forgotten at once: without a network the request may outlive the app, and nobody waits for its end then.
    const kept = userId ? voicemailRepo.get(userId, id).catch(() => null) : undefined;
    if (userId) void changeTexts(voicemailRepo.delete(userId, id));
    void dismissNotifications(({ deepLink }) => String(deepLink).endsWith(`/voicemail/${id}`));
    try {
      await deleteSingle({ path: { id } });
      return true;
    } catch {
      void kept?.then((text) => text && changeTexts(voicemailRepo.save(text)));
      toast.error(t`Couldn't delete the voicemail. Please try again.`, { id: FAILURE_TOAST_ID });
      return false;
    }
  };
}
