import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { useDbRepos } from "#/src/db/provider";
import { useLiveTranscribeSessionStoreContext } from "./session/session-provider";
import { createTranscriptSaver } from "./transcript-saver";

/** Saves the visit's transcript for as long as its screen is there. */
export function useLiveTranscribePersistence() {
  const session = useLiveTranscribeSessionStoreContext();
  const { ready, ltSessionsRepo, ltMessagesRepo } = useDbRepos();
  const queryClient = useQueryClient();
  const [saver] = useState(() =>
    createTranscriptSaver({ session, ltSessionsRepo, ltMessagesRepo, queryClient }),
  );
  useEffect(() => {
    if (ready) saver.open();
  }, [saver, ready]);
  useEffect(() => saver.watch(), [saver]);
  return saver;
}
