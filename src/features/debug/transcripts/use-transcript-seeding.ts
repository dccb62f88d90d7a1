import { useQueryClient } from "@tanstack/react-query";
import { useRef, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { useDbRepos } from "#/src/db/provider";
import { invalidateTranscripts } from "#/src/db/repos/transcript-query-utils";
import { getLogger } from "#/src/foundation/logger";
import { useSession } from "#/src/services/auth/session";
import { SEED_ACTIONS, type SeedKey } from "./actions";

const logger = getLogger("debug-transcripts");

/** Fills and clears the signed-in user's saved transcripts, one action at a time. */
export function useTranscriptSeeding() {
  const repos = useDbRepos();
  const queryClient = useQueryClient();
  // Not while signed out: the backend's refusal would be cached for the next query of the user.
  const { isAuthenticated } = useSession();
  const userId = useGetUser((user) => user.id, { enabled: isAuthenticated }).data;
  const [running, setRunning] = useState<SeedKey>();
  const isRunning = useRef(false);

  const seed = async (key: SeedKey) => {
    if (!repos.ready || !userId || isRunning.current) return;
    isRunning.current = true;
    setRunning(key);
    try {
      await SEED_ACTIONS[key].run({ ...repos, userId });
      await invalidateTranscripts(queryClient, userId);
      logger.info(`debug-seed:${key} done`);
    } catch (error) {
      logger.error(`debug-seed:${key} failed`, { error });
    }
    isRunning.current = false;
    setRunning(undefined);
  };

  return { isReady: repos.ready, isSignedIn: Boolean(userId), running, seed };
}
