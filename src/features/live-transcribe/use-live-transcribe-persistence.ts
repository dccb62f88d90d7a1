import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { useDbRepos } from "#/src/db/provider";
import { useLiveTranscribeSessionStoreContext } from "./session/session-provider";
import { createTranscriptSaver } from "./transcript-saver";

/** Saves the visit's transcript for as long as its screen is there. */
export function useLiveTranscribePersistence() {
  const session = useLiveTranscribeSessionStoreContext();
  const { whenReady, ltSessionsRepo, ltMessagesRepo } = useDbRepos();
  const queryClient = useQueryClient();
  const [saver] = useState(() =>
    createTranscriptSaver({ whenReady, session, ltSessionsRepo, ltMessagesRepo, queryClient }),
  );
  useEffect(() => saver.watch(), [saver]);
  return saver;
}
