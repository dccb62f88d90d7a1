import { OrderedMap } from "#/packages/core/ordered-map";
import type { CallsRepo } from "#/src/db/repos/calls";
import { getLogger } from "#/src/foundation/logger";
import { useTranscriptPreferencesStore } from "#/src/services/transcripts/preferences-store";
import { isOver } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallEntry, CallStoreState, TranscriptMessages } from "../engine/types";
import { getOwner } from "./call-owner";
import { buildCallRow, buildMessageRow, findChangedLines, findDroppedLines } from "./transcript-rows";

const PACE_MS = 500;

const logger = getLogger("call-lifecycle");

const NOTHING: TranscriptMessages = OrderedMap.empty();

const isTalking = (call: CallEntry): boolean => call.startTime !== undefined && !isOver(call);

/** The lines that are no longer being spoken. */
const countFinished = ({ calls }: CallStoreState): number =>
  [...calls.values()].reduce(
    (count, { messages, partialMessagesCount }) => count + messages.size - partialMessagesCount,
    0,
  );

/** Writes down what is said while it is said: the app may not live to see the end of the call. */
export function saveWhileTalking(callsRepo: Pick<CallsRepo, "saveProgress">): () => void {
  /** What is written down already. */
  let progress = new Map<string, TranscriptMessages>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isSaving = false;
  /** Said while others were being saved. */
  let hasMore = false;

  async function saveCall(callId: string, entry: CallEntry): Promise<void> {
    const { messages } = entry;
    const saved = progress.get(callId) ?? NOTHING;
    const userId = getOwner(entry);
    if (!userId || saved === messages) return;
    progress.set(callId, messages);

    const changed = findChangedLines(messages, saved);
    const dropped = findDroppedLines(messages, saved);
    if (changed.length === 0 && dropped.length === 0) return;
    const call = { callId, entry, userId };
    const rows = changed.map((line) => buildMessageRow(call, line));
    try {
      await callsRepo.saveProgress(buildCallRow(call), rows, dropped);
    } catch (error) {
      // The next words take all of them along.
      progress.delete(callId);
      logger.warn("Failed to save the call's words so far", { callId, error });
    }
  }

  async function saveCalls(): Promise<void> {
    if (!useTranscriptPreferencesStore.getState().saveCallTranscripts) return;
    const { calls } = useCallStore.getState();
    progress = new Map([...progress].filter(([callId]) => calls.has(callId)));
    const talks = [...calls].filter(([, entry]) => isTalking(entry));
    await Promise.all(talks.map(([callId, entry]) => saveCall(callId, entry)));
  }

  async function save(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    hasMore = true;
    if (isSaving) return;
    isSaving = true;
    while (hasMore) {
      hasMore = false;
      await saveCalls();
    }
    isSaving = false;
  }

  const saveSoon = () => {
    timer ??= setTimeout(save, PACE_MS);
  };
  saveSoon();
  const unsubscribe = useCallStore.subscribe((state, before) => {
    if (state.calls === before.calls) return;
    if (countFinished(state) > countFinished(before)) void save();
    else saveSoon();
  });
  return () => {
    unsubscribe();
    clearTimeout(timer);
    hasMore = false;
  };
}
