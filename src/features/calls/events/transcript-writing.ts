import { OrderedMap } from "#/packages/core/ordered-map";
import { createQueue } from "#/packages/core/queue";
import type { CallsRepo } from "#/src/db/repos/calls";
import { getLogger } from "#/src/foundation/logger";
import { useTranscriptPreferencesStore } from "#/src/services/transcripts/preferences-store";
import { isOver } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallStoreState, TranscriptMessages } from "../engine/types";
import { getOwner } from "./call-owner";
import {
  buildCallRow,
  buildMessageRow,
  findChangedLines,
  findDroppedLines,
  type SavedCall,
} from "./transcript-rows";

const PACE_MS = 500;

const logger = getLogger("call-lifecycle");

const NOTHING: TranscriptMessages = OrderedMap.empty();

/** The messages of each running call that the database has. */
const written = new Map<string, TranscriptMessages>();
/** Each save goes on from what the one before has written. */
const inOrder = createQueue();

/** Saves the transcript of an ended call. */
export const persistCallTranscript = ({
  callsRepo,
  ...call
}: SavedCall & { callsRepo: Pick<CallsRepo, "saveTranscript"> }): Promise<void> =>
  inOrder(async () => {
    const { callId, userId, entry } = call;
    if (!callId || !userId) return;
    const lines = findChangedLines(entry.messages, NOTHING).map((line) => buildMessageRow(call, line));
    const dropped = findDroppedLines(entry.messages, written.get(callId) ?? NOTHING);
    await callsRepo.saveTranscript(buildCallRow(call), lines, dropped);
    written.delete(callId);
  });

/** Deletes what was saved of a call while it went on. */
export const dropProgress = (callsRepo: Pick<CallsRepo, "delete">, callId: string, userId: string) =>
  inOrder(async () => {
    if (written.delete(callId)) await callsRepo.delete(callId, userId);
  });

async function saveProgress(callsRepo: Pick<CallsRepo, "saveProgress">, call: SavedCall): Promise<void> {
  const { messages } = call.entry;
  const known = written.get(call.callId) ?? NOTHING;
  const lines = findChangedLines(messages, known).map((line) => buildMessageRow(call, line));
  const dropped = findDroppedLines(messages, known);
  if (lines.length + dropped.length > 0) await callsRepo.saveProgress(buildCallRow(call), lines, dropped);
  written.set(call.callId, messages);
}

async function saveTalks(callsRepo: Pick<CallsRepo, "saveProgress">): Promise<void> {
  if (!useTranscriptPreferencesStore.getState().saveCallTranscripts) return;
  for (const [callId, entry] of useCallStore.getState().calls) {
    const userId = getOwner(entry);
    if (!userId || entry.startTime === undefined || isOver(entry)) continue;
    await saveProgress(callsRepo, { callId, entry, userId }).catch((error) =>
      logger.warn("Failed to save the call's words so far", { callId, error }),
    );
  }
}

/** The number of lines that are no longer being spoken. */
const countFinished = ({ calls }: CallStoreState): number =>
  [...calls.values()].reduce(
    (count, { messages, partialMessagesCount }) => count + messages.size - partialMessagesCount,
    0,
  );

/** Saves the transcripts while the calls go on, since Android may end the app at any time. */
export function saveWhileTalking(callsRepo: Pick<CallsRepo, "saveProgress">): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const save = () => {
    clearTimeout(timer);
    timer = undefined;
    void inOrder(() => saveTalks(callsRepo));
  };
  const saveSoon = () => {
    timer ??= setTimeout(save, PACE_MS);
  };
  saveSoon();
  const unsubscribe = useCallStore.subscribe((state, before) => {
    if (state.calls === before.calls) return;
    if (countFinished(state) > countFinished(before)) save();
    else saveSoon();
  });
  return () => {
    unsubscribe();
    clearTimeout(timer);
  };
}
