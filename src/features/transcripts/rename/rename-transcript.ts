import type { QueryClient, QueryKey } from "@tanstack/react-query";
import type { DbRepos } from "#/src/db/provider";
import {
  callTranscriptDetailQueryKey,
  callTranscriptsListQueryKey,
  liveTranscriptDetailQueryKey,
  ltSessionTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import { getLogger } from "#/src/foundation/logger";
import type { TranscriptKind } from "../detail/kind-detail";

const logger = getLogger("transcript-rename");

const QUERY_KEYS = {
  call: { list: callTranscriptsListQueryKey, detail: callTranscriptDetailQueryKey },
  live: { list: ltSessionTranscriptsListQueryKey, detail: liveTranscriptDetailQueryKey },
};

/** Lies under the transcript's own key: whatever changes that changes this too. */
export const renameTranscriptRowQueryKey = (type: TranscriptKind, userId: string | undefined, id: string) =>
  [...QUERY_KEYS[type].detail(userId, id), "rename-row"] as const;

interface Renaming extends Pick<DbRepos, "callsRepo" | "ltSessionsRepo"> {
  queryClient: QueryClient;
  id: string | undefined;
  title: string;
  type: TranscriptKind;
  userId: string | undefined;
  extraInvalidateQueryKeys?: readonly QueryKey[];
}

/** Done once every screen that shows the title has the new one. */
export async function renameTranscript({
  callsRepo,
  ltSessionsRepo,
  queryClient,
  id,
  title,
  type,
  userId,
  extraInvalidateQueryKeys = [],
}: Renaming): Promise<void> {
  if (!id) return;
  const { list, detail } = QUERY_KEYS[type];
  try {
    await (type === "live" ? ltSessionsRepo : callsRepo).updateTitle(id, title);
    const shown = [list(userId), detail(userId, id), ...extraInvalidateQueryKeys];
    await Promise.all(shown.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
  } catch (error) {
    logger.error("rename transcript failed", { error, id, type });
    throw error;
  }
}
