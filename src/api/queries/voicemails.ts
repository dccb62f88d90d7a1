import type { InfiniteData } from "@tanstack/react-query";
import { type UseInfiniteQueryOptions, useInfiniteQuery, useMutation, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import { deleteAllAtOnce, type MayMeanAll } from "../changes";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import { TranscriptionStatus } from "../enums";
import { isApiError } from "../errors";
import { getVoicemailTranscription } from "../operations";
import {
  deleteVoicemailsMutation,
  getVoicemailOptions,
  getVoicemailRecordingOptions,
  getVoicemailTranscriptionQueryKey,
  optimisticMutation,
  patchVoicemailMutation,
  type VoicemailsPageParam,
  voicemailsDetailDeleteMutation,
  voicemailsListInfiniteOptions,
  voicemailsListInfiniteQueryKey,
} from "../options";
import type { OperationKey } from "../query-key";
import { createRetryDelay, createSmartRetry } from "../retry";
import { STALE } from "../stale";
import type { Voicemail, VoicemailRecording, VoicemailsPage, VoicemailTranscription } from "../types";
import { ENSURED, FROM_BACKEND, PERSISTED_WHILE_READ, type QueryReading, REFETCHED } from "./reading";

type VoicemailPages = InfiniteData<VoicemailsPage, VoicemailsPageParam>;

/** The backend has not finished the transcription yet. */
class TranscriptionPendingError extends Error {
  override readonly name = "TranscriptionPendingError";

  constructor() {
    super("Transcription is still being processed");
  }
}

const listed = (pages: VoicemailPages | undefined): Voicemail[] =>
  pages?.pages.flatMap((page) => page.data) ?? [];

type VoicemailsReading = Partial<
  Omit<
    UseInfiniteQueryOptions<VoicemailsPage, Error, VoicemailPages, OperationKey, VoicemailsPageParam>,
    "queryKey" | "queryFn" | "select"
  >
>;

/** The paged list, newest first; fetched whenever a screen shows it. */
export function useVoicemailsList(options?: VoicemailsReading) {
  const client = useMavuClient();
  return useInfiniteQuery({
    ...voicemailsListInfiniteOptions({ client }),
    ...PERSISTED_WHILE_READ,
    refetchOnMount: "always",
    refetchOnWindowFocus: "always",
    ...options,
  });
}

export const useVoicemailUnreadCount = (): number =>
  listed(useVoicemailsList().data).filter(({ read }) => !read).length;

/** One voicemail; from the list at once where that holds it. */
export function useVoicemail(id: string, options?: QueryReading<Voicemail>) {
  const client = useMavuClient();
  return useQuery({
    ...getVoicemailOptions({ client, path: { id } }),
    enabled: id !== "",
    // A message that was deleted meanwhile must not be opened again from here.
    gcTime: 1000,
    initialData: () => getVoicemailsListFromCache().find((voicemail) => voicemail.id === id),
    ...options,
  });
}

/** The address to play the recording from; it expires, so it is asked for again while in use. */
export function useVoicemailRecording(recordingId: string, options?: QueryReading<VoicemailRecording>) {
  const client = useMavuClient();
  return useQuery({
    ...getVoicemailRecordingOptions({ client, path: { id: recordingId } }),
    staleTime: STALE.MINUTES.TEN,
    refetchInterval: STALE.MINUTES.TEN,
    ...options,
  });
}

const tellsPending = (error: unknown): boolean =>
  isApiError(error) && error.status === 404 && error.code === "voicemail_transcription_in_progress_error";

/** Off until its caller enables it; then asks again until the backend has finished. */
export function useVoicemailTranscription(id: string, options?: QueryReading<VoicemailTranscription>) {
  const client = useMavuClient();
  const call = { client, path: { id } };
  return useQuery({
    queryKey: getVoicemailTranscriptionQueryKey(call),
    queryFn: async ({ signal }): Promise<VoicemailTranscription> => {
      const { data } = await getVoicemailTranscription({ ...call, signal, throwOnError: true }).catch(
        (error) => {
          throw tellsPending(error) ? new TranscriptionPendingError() : error;
        },
      );
      if (data.transcription_status === TranscriptionStatus.IN_PROGRESS)
        throw new TranscriptionPendingError();
      return data;
    },
    enabled: false,
    retry: createSmartRetry({
      maxRetries: 8,
      shouldRetry: (error) => error instanceof TranscriptionPendingError || undefined,
    }),
    retryDelay: createRetryDelay(800),
    ...options,
  });
}

/** Ends the wait for the next attempt, which a fresh request would otherwise join. */
export const stopAskingForTranscription = (id: string): Promise<void> =>
  getQueryClient().cancelQueries({
    queryKey: getVoicemailTranscriptionQueryKey({ client: getClient(), path: { id } }),
  });

/** Changes the first cached voicemail with that id. */
function changeVoicemail(pages: VoicemailPages, id: string, change: Partial<Voicemail>): void {
  const voicemail = listed(pages).find((candidate) => candidate.id === id);
  if (voicemail) Object.assign(voicemail, change);
}

/** Sends changes one after another, so that the last choice is also the last to arrive. */
const IN_ORDER = { scope: { id: "voicemails" } };

export const setVoicemailReadStatusChange = (client: ApiClient) =>
  optimisticMutation(
    { ...patchVoicemailMutation({ client }), ...IN_ORDER },
    {
      queryKey: voicemailsListInfiniteQueryKey({ client }),
      mutationKey: ["voicemails", "setReadStatus"],
      updater: (pages: VoicemailPages, { body: { id, read } }) => {
        if (typeof read === "boolean") changeVoicemail(pages, id, { read });
      },
    },
  );

export const useSetVoicemailReadStatus = () => useMutation(setVoicemailReadStatusChange(useMavuClient()));

export const rateVoicemailTranscriptionChange = (client: ApiClient) =>
  optimisticMutation(
    { ...patchVoicemailMutation({ client }), ...IN_ORDER },
    {
      queryKey: voicemailsListInfiniteQueryKey({ client }),
      mutationKey: ["voicemails", "rate"],
      updater: (pages: VoicemailPages, { body: { id, rating } }) => {
        if (rating) changeVoicemail(pages, id, { rating });
      },
    },
  );

export const useRateVoicemailTranscription = () =>
  useMutation(rateVoicemailTranscriptionChange(useMavuClient()));

/** A 404 means that the voicemail is deleted: by another phone, or by an earlier attempt whose answer was lost. */
function acceptGone(error: unknown): void {
  if (!isApiError(error) || error.status !== 404) throw error;
}

export function deleteSingleVoicemailChange(client: ApiClient) {
  const { mutationFn: deleteMessage } = voicemailsDetailDeleteMutation({ client });
  return optimisticMutation(
    {
      ...IN_ORDER,
      mutationFn: (message: Parameters<typeof deleteMessage>[0]) => deleteMessage(message).catch(acceptGone),
    },
    {
      queryKey: voicemailsListInfiniteQueryKey({ client }),
      mutationKey: ["voicemails", "deleteSingle"],
      updater: (pages: VoicemailPages, { path: { id } }) => {
        const page = pages.pages.find(({ data }) => data.some((voicemail) => voicemail.id === id));
        page?.data.splice(
          page.data.findIndex((voicemail) => voicemail.id === id),
          1,
        );
      },
    },
  );
}

export const useDeleteSingleVoicemail = () => useMutation(deleteSingleVoicemailChange(useMavuClient()));

export function deleteAllVoicemailsChange(client: ApiClient) {
  const { mutationFn: deleteAll } = deleteVoicemailsMutation({ client });
  const { mutationFn: deleteMessage } = voicemailsDetailDeleteMutation({ client });
  return optimisticMutation(
    {
      ...IN_ORDER,
      async mutationFn({ ids, isAll }: { ids: string[] } & MayMeanAll): Promise<void> {
        if (isAll) return void (await deleteAllAtOnce(deleteAll));
        let refusal: unknown;
        for (const id of ids) {
          await deleteMessage({ path: { id } })
            .catch(acceptGone)
            .catch((error) => {
              if (!isApiError(error) || error.status === 401) throw error;
              // A voicemail that can't be deleted doesn't keep the next ones from being deleted.
              refusal ??= error;
            });
        }
        if (refusal) throw refusal;
      },
    },
    {
      queryKey: voicemailsListInfiniteQueryKey({ client }),
      mutationKey: ["voicemails", "deleteAll"],
      updater({ pages }: VoicemailPages, { ids, isAll }) {
        const deleted = new Set(ids);
        for (const page of pages) page.data = isAll ? [] : page.data.filter(({ id }) => !deleted.has(id));
      },
    },
  );
}

export const useDeleteAllVoicemails = () => useMutation(deleteAllVoicemailsChange(useMavuClient()));

const voicemailsOptions = () => ({
  ...voicemailsListInfiniteOptions({ client: getClient() }),
  ...FROM_BACKEND,
});

/** Fetches as many pages as are loaded, at least the first. Settles when that is over, failed or not. */
export async function refetchVoicemailsList(): Promise<void> {
  const queryClient = getQueryClient();
  const options = voicemailsOptions();
  await queryClient.cancelQueries({ queryKey: options.queryKey });
  await queryClient.infiniteQuery({ ...options, ...REFETCHED }).catch(() => {});
}

export const getVoicemailsListFromCache = (): Voicemail[] =>
  listed(getQueryClient().getQueryData(voicemailsOptions().queryKey));

export const ensureVoicemailsList = (): Promise<VoicemailPages> =>
  getQueryClient().infiniteQuery({ ...voicemailsOptions(), ...ENSURED });
