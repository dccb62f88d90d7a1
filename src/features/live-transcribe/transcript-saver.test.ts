import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { createLtMessagesRepo, createLtSessionsRepo } from "#/src/db/repos/live-transcribe";
import { createTestDatabases } from "#/src/db/test-databases";
import {
  transcriptPreferencesActions,
  useTranscriptPreferencesStore,
} from "#/src/services/transcripts/preferences-store";
import { createLiveTranscribeSessionStore } from "./session/session-store";
import { createTranscriptSaver, toUnixSeconds } from "./transcript-saver";

beforeEach(() => {
  useTranscriptPreferencesStore.setState({ saveLiveTranscripts: true });
});

async function visit() {
  const { liveTranscribe, initialize } = createTestDatabases();
  await initialize();
  const { queryClient } = createTestBackend({ "GET /users/me": { id: "ann" } });
  const ltSessionsRepo = createLtSessionsRepo(liveTranscribe);
  const ltMessagesRepo = createLtMessagesRepo(liveTranscribe);
  const session = createLiveTranscribeSessionStore();
  let open = () => {};
  const whenReady = new Promise<void>((resolve) => {
    open = resolve;
  });
  const saver = createTranscriptSaver({ whenReady, session, ltSessionsRepo, ltMessagesRepo, queryClient });
  const leave = saver.watch();
  const { actions } = session.getState();
  /** Each saved session with its lines, the oldest first. */
  const saved = async () => {
    const sessions = await ltSessionsRepo.getByUser("ann");
    const lines = await Promise.all(sessions.map(({ uid }) => ltMessagesRepo.getBySession(uid)));
    return lines.map((rows) => rows.map(({ text }) => text));
  };
  return { open, saver, leave, actions, saved, ltMessagesRepo, hear: actions.handleTranscriptionSegment };
}

test("a sentence is in the file while it is still being spoken, and complete afterwards", async () => {
  const { open, hear, saved, leave } = await visit();
  onTestFinished(leave);
  hear("  ", true);
  hear("Before the files were ready ", true);
  open();
  hear("Come in, the", false);
  await expect.poll(saved).toEqual([["Before the files were ready", "Come in, the"]]);
  hear("Come in, the soup is ready", true);
  await expect.poll(saved).toEqual([["Before the files were ready", "Come in, the soup is ready"]]);
});

test("a clear closes the saved session; leaving writes down the last words", async () => {
  const { open, saver, hear, saved, leave, actions } = await visit();
  open();
  hear("First", false);
  await saver.flushCurrentSessionAndReset();
  actions.clearTranscription();
  actions.resetActiveTranscriptionId();
  hear("Second", false);
  leave();
  await expect.poll(async () => (await saved()).toSorted()).toEqual([["First"], ["Second"]]);
});

test("a visit that is over before the files are ready is saved all the same", async () => {
  const { open, hear, saved, leave } = await visit();
  hear("Just a moment", true);
  leave();
  open();
  await expect.poll(saved).toEqual([["Just a moment"]]);
});

test("what was said while saving was off is never written", async () => {
  const { open, hear, saved, leave } = await visit();
  onTestFinished(leave);
  open();
  transcriptPreferencesActions.setSaveLiveTranscripts(false);
  hear("Between us", true);
  transcriptPreferencesActions.setSaveLiveTranscripts(true);
  hear("For everybody", true);
  await expect.poll(saved).toEqual([["For everybody"]]);
});

test("what is said while the phone is full is written once it has room again, though the screen has gone", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { open, hear, saved, leave, ltMessagesRepo } = await visit();
  open();
  const write = vi.spyOn(ltMessagesRepo, "saveBatch").mockRejectedValue(new Error("disk full"));
  hear("One", true);
  await expect.poll(() => write.mock.calls.length).toBe(1);
  hear("Two", true);
  leave();
  write.mockRestore();
  await expect.poll(saved, { timeout: 3000 }).toEqual([["One", "Two"]]);
});

test("times are written in seconds", () => {
  expect([1_700_000_000_900, 1_700_000_000].map(toUnixSeconds)).toEqual([1_700_000_000, 1_700_000_000]);
});
