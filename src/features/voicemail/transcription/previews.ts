import { keepPreviousData, type QueryClient, useQuery } from "@tanstack/react-query";
import { useGetUser } from "#/src/api/queries/user";
import { useDbRepos } from "#/src/db/provider";

const VOICEMAIL_PREVIEWS_ROOT_KEY = ["voicemail", "transcription-previews"] as const;

const voicemailTranscriptionPreviewsRootQueryKey = (userId?: string): readonly string[] =>
  userId ? [...VOICEMAIL_PREVIEWS_ROOT_KEY, userId] : VOICEMAIL_PREVIEWS_ROOT_KEY;

const voicemailTranscriptionPreviewsQueryKey = (userId: string | undefined, ids: readonly string[]) => [
  ...voicemailTranscriptionPreviewsRootQueryKey(userId),
  ...ids,
];

/** Has the texts read again, those of all users if no `userId` is given. */
export const invalidateVoicemailTranscriptionPreviews = (
  queryClient: QueryClient,
  userId?: string,
): Promise<void> =>
  queryClient.invalidateQueries({ queryKey: voicemailTranscriptionPreviewsRootQueryKey(userId) });

/** The texts by voicemail id; null if the transcription has failed. */
type TranscriptionPreviews = Readonly<Record<string, string | null>>;

const NONE: TranscriptionPreviews = {};

/** The texts of these voicemails that are saved on the phone. */
export function useVoicemailTranscriptionPreviews(ids: readonly string[]): TranscriptionPreviews {
  const { ready, voicemailRepo } = useDbRepos();
  const { data: userId } = useGetUser((user) => user.id);
  const { data = NONE } = useQuery({
    queryKey: voicemailTranscriptionPreviewsQueryKey(userId, ids),
    queryFn: async (): Promise<TranscriptionPreviews> => {
      const rows = userId ? await voicemailRepo.getMany(userId, [...ids]) : [];
      return Object.fromEntries(rows.map(({ uid, transcriptionText = null }) => [uid, transcriptionText]));
    },
    enabled: ready && Boolean(userId) && ids.length > 0,
    placeholderData: keepPreviousData,
  });
  return data;
}
