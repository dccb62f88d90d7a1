/*
 * Builds the query keys of a user's saved calls, with list and count under one prefix, and
 * invalidates both together.
 */
import type { QueryClient } from "@tanstack/react-query";

/**
 * Without a user id the second part is "anonymous", so the key keeps its shape.
 */
export const transcriptsQueryKey = (userId?: string) => ["transcripts", userId ?? "anonymous"] as const;

export const callTranscriptsListQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "list", "calls"] as const;

export const callTranscriptsCountQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "count", "calls"] as const;

/** Has the user's saved calls read again, at once where they are on screen. */
export async function invalidateCallTranscripts(queryClient: QueryClient, userId: string): Promise<void> {
  const keys = [callTranscriptsListQueryKey(userId), callTranscriptsCountQueryKey(userId)];
  await Promise.all(keys.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}
