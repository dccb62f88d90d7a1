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

/** Without a user, everybody's. */
export const invalidateVoicemailTranscriptionPreviews = (
  queryClient: QueryClient,
  userId?: string,
): Promise<void> =>
  queryClient.invalidateQueries({ queryKey: voicemailTranscriptionPreviewsRootQueryKey(userId) });

/** By voicemail id; null where the service found no words. */
type TranscriptionPreviews = Readonly<Record<string, string | null>>;

const NONE: TranscriptionPreviews = {};

/** What the phone has kept of these voicemails' texts. */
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
