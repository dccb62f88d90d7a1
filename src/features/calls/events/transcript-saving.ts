import { useEffect } from "react";
import { getQueryClient } from "#/src/api/app-client";
import { useDbRepos } from "#/src/db/provider";
import type { CallsRepo } from "#/src/db/repos/calls";
import { invalidateCallTranscripts } from "#/src/db/repos/transcript-query-utils";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CallState } from "#/src/platform/rtc/contract";
import { useTranscriptPreferencesStore } from "#/src/services/transcripts/preferences-store";
import { useCallStore } from "../engine/store";
import type { CallEntry, CallStoreState } from "../engine/types";
import { getOwner } from "./call-owner";
import { dropProgress, persistCallTranscript, saveWhileTalking } from "./transcript-writing";

interface Save {
  callId: string;
  entry: CallEntry;
  userId: string;
  endedAt: number;
  retries: number;
}

const RETRY_DELAYS_MS = [1000, 2000, 5000, 10_000];
const LONGEST_RETRY_DELAY_MS = 30_000;

const logger = getLogger("call-lifecycle");

/** Absent until the database is ready. */
let callsRepo: CallsRepo | undefined;
let waitingForDatabase: Save[] = [];

/** The line keeps an ended call until it is told that nobody needs it any more. */
function clearNativeCall(callId: string): void {
  try {
    MavuRtc.clearCall(callId);
  } catch (error) {
    logger.warn("Failed to clear native ended call", { callId, error });
  }
}

async function write({ callId, entry, userId, endedAt }: Save, repo: CallsRepo): Promise<void> {
  const queryClient = getQueryClient();
  const mutation = queryClient.getMutationCache().build(queryClient, {
    mutationKey: ["calls", "ended", "persistTranscript"],
    meta: { silent: true },
    // The database is on the phone: a retry must not wait for a network.
    networkMode: "always",
    // `proceed` repeats a failed save. A retry of the mutation never comes if the user signs out meanwhile.
    retry: false,
    mutationFn: () => persistCallTranscript({ callsRepo: repo, callId, entry, userId, nowMs: endedAt }),
  });
  await mutation.execute(undefined);
  logger.info("Persisted ended call transcript", { callId });
  await invalidateCallTranscripts(queryClient, userId).catch((error) =>
    logger.warn("Failed to refresh call transcript queries", { callId, error }),
  );
}

/** For a call during which the user switched the saving off: deletes what was saved until then. */
async function forget({ callId, userId }: Save): Promise<void> {
  try {
    if (callsRepo) await dropProgress(callsRepo, callId, userId);
    await invalidateCallTranscripts(getQueryClient(), userId);
  } catch (error) {
    logger.warn("Failed to forget the call's words so far", { callId, error });
  }
}

/** Asks at every step whether transcripts are still to be kept: the user may have changed it meanwhile. */
async function proceed(save: Save): Promise<void> {
  const { callId, retries } = save;
  if (!useTranscriptPreferencesStore.getState().saveCallTranscripts) {
    logger.info("Skipping ended call transcript persistence because auto-save is off", { callId });
    clearNativeCall(callId);
    await forget(save);
    return;
  }
  if (!callsRepo) {
    logger.info("Queued ended call transcript persistence until DB is ready", { callId });
    waitingForDatabase.push(save);
    return;
  }
  try {
    await write(save, callsRepo);
    clearNativeCall(callId);
  } catch (error) {
    const delay = RETRY_DELAYS_MS[retries] ?? LONGEST_RETRY_DELAY_MS;
    logger.warn("Retrying ended call transcript persistence after failure", { callId, delay, error });
    setTimeout(() => void proceed({ ...save, retries: retries + 1 }), delay);
  }
}

/** Saves the call for the user who had it, however long that takes and whoever is signed in by then. */
export function persistEndedCall({ callId, entry }: { callId: string; entry: CallEntry }): void {
  const userId = getOwner(entry);
  if (userId) {
    void proceed({ callId, entry, userId, endedAt: Date.now(), retries: 0 });
    return;
  }
  logger.error("An ended call belongs to no known user", { callId });
  clearNativeCall(callId);
}

/**
 * A call can be gone from the app before the line has confirmed its end: the user has put the ended screen away, or
 * has signed out without a connection.
 */
function saveCallsLeftEarly({ calls }: CallStoreState, { calls: before }: CallStoreState): void {
  if (calls.size >= before.size) return;
  for (const [callId, entry] of before) {
    const wasCalled = entry.isEnding || entry.startTime !== undefined;
    if (wasCalled && entry.state !== CallState.Ended && !calls.has(callId))
      persistEndedCall({ callId, entry });
  }
}

let stopSaving = () => {};

/**
 * Sets the database for all saving and saves what has waited for it. It stays set when Android removes the screens
 * during a call. Not done in the hook, where the React Compiler would take the variables above for constants.
 */
function lendDatabase(repo: CallsRepo): void {
  callsRepo = repo;
  const queued = waitingForDatabase;
  waitingForDatabase = [];
  for (const save of queued) void proceed(save);
  stopSaving();
  stopSaving = saveWhileTalking(repo);
}

export function useCallPersistence(): void {
  useEffect(() => useCallStore.subscribe(saveCallsLeftEarly), []);
  const { ready, callsRepo: repo } = useDbRepos();
  useEffect(() => {
    if (ready) lendDatabase(repo);
  }, [ready, repo]);
}
