import type { QueryKey } from "@tanstack/react-query";
import { useQueryClient } from "@tanstack/react-query";
import { useNavigation } from "expo-router";
import { useGoBack } from "#/src/design-system/use-go-back";
import { getLogger } from "#/src/foundation/logger";
import type { TranscriptKind } from "./kind-detail";

const logger = getLogger("transcript-detail");

interface Deletion {
  id: string | undefined;
  userId: string | undefined;
  type: TranscriptKind;
  repo: { delete(id: string, userId: string): Promise<void> };
  /** What lists and counts the transcript. */
  listedUnder: readonly QueryKey[];
}

/** Deletes the transcript that the screen shows; the list beneath is up to date before it comes back. */
export function useDeleteTranscript({ id, userId, type, repo, listedUnder }: Deletion) {
  const queryClient = useQueryClient();
  const navigation = useNavigation();
  const goBack = useGoBack();
  return async (): Promise<void> => {
    if (!id || !userId) return;
    try {
      await repo.delete(id, userId);
      await Promise.all(listedUnder.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
      // The user may have left by then.
      if (navigation.isFocused()) goBack();
    } catch (error) {
      logger.error("delete transcript failed", { error, id, type });
      throw error;
    }
  };
}
