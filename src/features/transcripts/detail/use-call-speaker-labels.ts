import { useEffect, useState } from "react";
import { useUserCountryCode } from "#/src/api/queries/user";
import type { CallMessageRow } from "#/src/db/schema";
import { getTranscriptionSenderId, resolveParticipantName } from "#/src/features/calls";
import { type CallSpeakerLabels, getCallSpeakerTitleColor, isKeypadMessage } from "../presentation";

const NOBODY: CallSpeakerLabels = new Map();

function getRemoteSpeakers(messages: readonly CallMessageRow[], userId: string | undefined): string[] {
  const senders = new Set(messages.filter((row) => !isKeypadMessage(row)).map((row) => row.userId));
  return [...senders].filter((sender) => getTranscriptionSenderId(sender) !== userId);
}

/** The speakers' names, for a call with several other parties; with a single one, none are needed. */
export function useCallSpeakerLabels(
  messages: readonly CallMessageRow[],
  userId: string | undefined,
): { labels: CallSpeakerLabels; ready: boolean } {
  const countryCode = useUserCountryCode();
  const [labels, setLabels] = useState(NOBODY);
  const remote = getRemoteSpeakers(messages, userId);
  const speakers = remote.length > 1 ? remote : [];
  const key = JSON.stringify(speakers);

  useEffect(() => {
    const identities: string[] = JSON.parse(key);
    if (identities.length === 0) {
      setLabels(NOBODY);
      return;
    }
    let isCurrent = true;
    const resolve = async () => {
      const named = await Promise.all(
        identities.map(async (identity) => {
          const label = await resolveParticipantName(identity, countryCode);
          return [identity, { label, color: getCallSpeakerTitleColor(identity) }] as const;
        }),
      );
      if (isCurrent) setLabels(new Map(named));
    };
    void resolve();
    return () => {
      isCurrent = false;
    };
  }, [key, countryCode]);

  return { labels, ready: speakers.every((identity) => labels.has(identity)) };
}
