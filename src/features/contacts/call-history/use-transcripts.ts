import { useIsFocused, useRouter } from "expo-router";
import { useEffect, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import type { RecentCall } from "#/src/api/types";
import { useDbRepos } from "#/src/db/provider";
import { getLogger } from "#/src/foundation/logger";
import { getCallSids, type TranscriptIds } from "./calls";

const logger = getLogger("call-history");
const NONE: TranscriptIds = new Map();

/** Which of the calls have a transcript on this phone. */
export function useTranscripts(
  calls: readonly RecentCall[],
  { phoneNumber, failureMessage }: { phoneNumber?: string; failureMessage: string },
) {
  const router = useRouter();
  const { callsRepo, ready } = useDbRepos();
  const { data: userId } = useGetUser((user) => user.id);
  const [transcripts, setTranscripts] = useState(NONE);
  const key = getCallSids(calls).join("\n");
  // Read again when the user comes back, who may have deleted the transcript on its own screen.
  const isFocused = useIsFocused();

  useEffect(() => {
    if (!isFocused) return;
    if (!ready || !userId || !key) {
      setTranscripts(NONE);
      return;
    }
    let isCurrent = true;
    callsRepo.getAvailableTranscriptRowsByCallSids(userId, key.split("\n")).then(
      (rows) => {
        const found = rows.flatMap(({ callSid, uid }) => (callSid ? [[callSid, uid] as const] : []));
        if (isCurrent) setTranscripts(new Map(found));
      },
      (error) => {
        if (!isCurrent) return;
        logger.warn(failureMessage, { phoneNumber, error });
        setTranscripts(NONE);
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [isFocused, key, callsRepo, ready, userId, phoneNumber, failureMessage]);

  return {
    transcripts,
    onTranscriptPress(callId: string): void {
      const id = transcripts.get(callId);
      if (id) router.navigate({ pathname: "/settings/transcripts/[id]", params: { id, kind: "calls" } });
    },
  };
}
