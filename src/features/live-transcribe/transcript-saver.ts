import type { QueryClient } from "@tanstack/react-query";
import { createQueue } from "#/packages/core/queue";
import { wait } from "#/packages/core/wait";
import { ensureUser, getUserFromCache } from "#/src/api/queries/user";
import type { LtMessagesRepo, LtSessionsRepo } from "#/src/db/repos/live-transcribe";
import {
  ltSessionTranscriptsCountQueryKey,
  ltSessionTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { randomUUID } from "#/src/platform/random-uuid";
import { readCachedSession } from "#/src/services/auth/storage";
import { useTranscriptPreferencesStore } from "#/src/services/transcripts/preferences-store";
import type { LiveTranscribeSegment, LiveTranscribeSessionStore } from "./session/session-store";

/** A sentence that is still being spoken is written down this often. */
const UNFINISHED_SAVE_MS = 500;
/** A phone that is full may have room again later. */
const FIRST_RETRY_MS = 500;
const LONGEST_RETRY_MS = 30_000;
const LARGEST_SECONDS = 10_000_000_000;

const logger = getLogger("live-transcribe");

export const toUnixSeconds = (time: number): number =>
  time > LARGEST_SECONDS ? Math.floor(time / 1000) : time;

interface SaverParts {
  whenReady: Promise<void>;
  session: LiveTranscribeSessionStore;
  ltSessionsRepo: LtSessionsRepo;
  ltMessagesRepo: LtMessagesRepo;
  queryClient: QueryClient;
}

type Segments = readonly LiveTranscribeSegment[];

/** Writes down what is said while it is said, so that nothing is lost with the app. */
export function createTranscriptSaver({
  whenReady,
  session,
  ltSessionsRepo,
  ltMessagesRepo,
  queryClient,
}: SaverParts) {
  /** The user whose transcript this is: a late save must not go to the next user. */
  let owner = getUserFromCache()?.id ?? readCachedSession()?.user?.externalId ?? undefined;
  let currentSessionUid: string | undefined;
  /** The text of each segment as the file has it. */
  const written = new Map<string, string>();
  /** Said while saving was off: never written. */
  const skipped = new Set<string>();
  let unfinishedTimer: ReturnType<typeof setTimeout> | undefined;
  /** Saves run one after another, the first when the files are ready; by then the screen may have gone. */
  const enqueue = createQueue(whenReady);

  const transcription = () => session.getState().transcription;

  function markSegmentsSkipped(segments: Segments) {
    for (const { uid } of segments) skipped.add(uid);
    currentSessionUid = undefined;
  }

  const getPersistableSegments = (segments: Segments) =>
    segments.filter(({ uid, text }) => written.get(uid) !== text && !skipped.has(uid) && text.trim() !== "");

  async function refreshLists(userId: string) {
    try {
      await Promise.all(
        [ltSessionTranscriptsListQueryKey(userId), ltSessionTranscriptsCountQueryKey(userId)].map(
          (queryKey) => queryClient.invalidateQueries({ queryKey }),
        ),
      );
    } catch (error) {
      logger.warn("failed to refresh live transcript history after save", { error });
    }
  }

  async function persistSnapshot(segments: Segments) {
    if (!useTranscriptPreferencesStore.getState().saveLiveTranscripts) return markSegmentsSkipped(segments);
    const chosen = getPersistableSegments(segments);
    const [first] = chosen;
    if (!first) return;
    owner ??= (await ensureUser()).id;
    const userId = owner;
    if (!currentSessionUid) {
      const uid = randomUUID();
      await ltSessionsRepo.save({ uid, userId, createdAt: toUnixSeconds(first.createdAt), title: null });
      currentSessionUid = uid;
    }
    const sessionUid = currentSessionUid;
    await ltMessagesRepo.saveBatch(
      chosen.map(({ uid, text, createdAt }) => ({
        uid,
        sessionUid,
        text: text.trim(),
        userId,
        createdAt: toUnixSeconds(createdAt),
      })),
    );
    const hasNewLine = chosen.some(({ uid }) => !written.has(uid));
    for (const { uid, text } of chosen) written.set(uid, text);
    if (hasNewLine) await refreshLists(userId);
  }

  async function persistAtLast(segments: Segments, failure: string) {
    for (let delay = FIRST_RETRY_MS; ; delay = Math.min(2 * delay, LONGEST_RETRY_MS)) {
      try {
        return await persistSnapshot(segments);
      } catch (error) {
        logger.error(failure, { error });
        if (!owner) return;
      }
      await wait(delay);
    }
  }

  /** The save that waits for its turn: it will include all that is said until then. */
  let waiting: { segments: Segments } | undefined;

  function save(failure: string) {
    clearTimeout(unfinishedTimer);
    unfinishedTimer = undefined;
    const segments = transcription();
    if (waiting) {
      waiting.segments = segments;
      return;
    }
    const entry = { segments };
    waiting = entry;
    void enqueue(() => {
      if (waiting === entry) waiting = undefined;
      return persistAtLast(entry.segments, failure);
    });
  }
  const saveChange = () => save("failed to persist live transcript segment");

  function flushCurrentSessionAndReset(): Promise<void> {
    clearTimeout(unfinishedTimer);
    unfinishedTimer = undefined;
    // What comes from now on belongs to the next saved session.
    waiting = undefined;
    const segments = transcription();
    return enqueue(async () => {
      await persistAtLast(segments, "failed to flush live transcript session");
      currentSessionUid = undefined;
    });
  }

  return {
    flushCurrentSessionAndReset,

    /** Returns the function that ends the saving, after a last save. */
    watch() {
      save("failed to persist initial live transcript snapshot");
      const unsubscribe = [
        session.subscribe(({ transcription: now }, { transcription: before }) => {
          if (now === before) return;
          if (now.at(-1)?.isFinal !== false) saveChange();
          else unfinishedTimer ??= setTimeout(saveChange, UNFINISHED_SAVE_MS);
        }),
        useTranscriptPreferencesStore.subscribe(({ saveLiveTranscripts }, before) => {
          if (saveLiveTranscripts !== before.saveLiveTranscripts) markSegmentsSkipped(transcription());
        }),
      ];
      // An app in the background may be closed without a word.
      const leaving = appState.onChange((state) => {
        if (state !== "active") saveChange();
      });
      return () => {
        for (const end of unsubscribe) end();
        leaving.remove();
        void flushCurrentSessionAndReset();
      };
    },
  };
}
