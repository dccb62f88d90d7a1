// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { createCallsRepo } from "#/src/db/repos/calls";
import { createMessagesRepo } from "#/src/db/repos/messages";
import { createTestDatabases } from "#/src/db/test-databases";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { transcriptPreferencesActions } from "#/src/services/transcripts/preferences-store";
import { seedCallEntry } from "../engine/build-call-entry";
import { callActions, useCallStore } from "../engine/store";
import { generateCallConnectedMessage } from "../engine/system-messages";
import { type CallEntry, CallKind, MessageKind } from "../engine/types";
import { resetLine, rtc } from "./test-line";
import { persistEndedCall, useCallPersistence } from "./transcript-saving";
import { persistCallTranscript, saveWhileTalking } from "./transcript-writing";

const database = vi.hoisted(() => ({
  ready: false,
  callsRepo: { saveTranscript: vi.fn(), saveProgress: vi.fn(), delete: vi.fn() },
}));

vi.mock("#/src/platform/rtc", async () => ({ MavuRtc: (await import("./test-line")).rtc }));
vi.mock("#/src/db/provider", () => ({ useDbRepos: () => ({ ...database }) }));

const { saveTranscript, saveProgress, delete: forget } = database.callsRepo;

const entry = (fields: Partial<CallEntry> = {}) =>
  seedCallEntry({ otherSideNumber: "+12125550123", callKind: CallKind.Relay, userId: "ann", ...fields });

beforeEach(() => {
  createTestBackend({});
  resetLine();
  database.ready = true;
  for (const write of [saveTranscript, saveProgress, forget]) write.mockReset().mockResolvedValue(undefined);
  transcriptPreferencesActions.setSaveCallTranscripts(true);
  vi.useFakeTimers({ now: 1_700_000_100_000 });
});
afterEach(() => void vi.useRealTimers());

it("writes what was said, typed and dialled, with the call's own times", async () => {
  const { data, initialize } = createTestDatabases();
  await initialize();
  const line = { sender: "ben", createdAt: 1_700_000_001_900 };
  const call = entry({ startTime: 1_700_000_000_500, elapsed: 65 });
  const messages = call.messages
    .set("call_connected", generateCallConnectedMessage())
    .set("1", { ...line, kind: MessageKind.Segment, segmentId: "1", text: "Hi", isFinal: true, trackId: "t" })
    .set("2", { ...line, kind: MessageKind.Chat, segmentId: "2", text: "Hello", status: "done", sender: "" })
    .set("3", { ...line, kind: MessageKind.Dtmf, segmentId: "3", text: "12" });
  const callsRepo = createCallsRepo(data);
  await persistCallTranscript({ callsRepo, callId: "c", entry: { ...call, messages }, userId: "ann" });
  expect(await callsRepo.getByUser("ann", { limit: 10 })).toMatchObject([
    { callSid: "c", startTime: 1_700_000_000, endTime: 1_700_000_065, title: "(212) 555-0123" },
  ]);
  expect(await createMessagesRepo(data).getByCall("c")).toMatchObject([
    { uid: "1", text: "Hi", userId: "ben", dtmf: 0, createdAt: 1_700_000_001 },
    { uid: "2", text: "Hello", userId: "ann" },
    { uid: "3", text: "12", dtmf: 1 },
  ]);
});

it("writes down what is said while the call goes on, in the order of the transcript", async () => {
  const { data, initialize } = createTestDatabases();
  await initialize();
  const [callsRepo, messagesRepo] = [createCallsRepo(data), createMessagesRepo(data)];
  const hear = (segmentId: string, text: string, createdAt: number, isFinal = true) =>
    callActions.addMessage("c", {
      ...{ kind: MessageKind.Segment, segmentId, text, createdAt },
      ...{ sender: "ben", isFinal, trackId: "t", uncertainSince: 1 },
    });
  const savedWords = async (ms = 600) => {
    await vi.advanceTimersByTimeAsync(ms);
    return (await messagesRepo.getByCall("c")).map(({ text }) => text);
  };
  const stop = saveWhileTalking(callsRepo);
  callActions.addCall("c", entry({ state: "connected", startTime: 1_700_000_000_000 }));
  expect(await savedWords()).toEqual([]);
  hear("1", "Hello", 1_700_000_050_000);
  // The phone's clock is set back.
  hear("2", "How are", 1_600_000_000_000, false);
  expect(await savedWords()).toEqual(["Hello", "How are"]);
  // Finished sentences don't wait: the app may be killed at any moment.
  hear("2", "How are you?", 1_600_000_000_000);
  hear("3", "Well?", 1_700_000_060_000);
  expect(await savedWords(1)).toEqual(["Hello", "How are you?", "Well?"]);
  expect(await callsRepo.countByUser("ann")).toBe(1);

  callActions.updateCall("c", { uncertainCaptionsSince: 1 });
  callActions.dropUncertainCaptions("c", "ann");
  expect(await savedWords()).toEqual([]);
  stop();
  callActions.resetStore();
});

it("saves a typed message before the line has it, and once", async () => {
  const { data, initialize } = createTestDatabases();
  await initialize();
  const [callsRepo, messagesRepo] = [createCallsRepo(data), createMessagesRepo(data)];
  const savedWords = async () => {
    await vi.advanceTimersByTimeAsync(600);
    return (await messagesRepo.getByCall("c")).map(({ text }) => text);
  };
  const stop = saveWhileTalking(callsRepo);
  callActions.addCall("c", entry({ state: "connected", startTime: 1_700_000_000_000 }));
  const line = { kind: MessageKind.Chat, sender: "", status: "sending", createdAt: 1_700_000_050_000 };
  callActions.addMessage("c", { ...line, segmentId: "own", text: "It's me" });
  expect(await savedWords()).toEqual(["It's me"]);
  callActions.confirmMessage("c", "own", { messageId: "1", sender: "ann" });
  expect(await savedWords()).toEqual(["It's me"]);
  callActions.addMessage("c", { ...line, segmentId: "last", text: "Bye" });
  expect(await savedWords()).toEqual(["It's me", "Bye"]);
  stop();
  callActions.confirmMessage("c", "last", { messageId: "2", sender: "ann" });
  const ended = useCallStore.getState().calls.get("c") ?? entry();
  await persistCallTranscript({ callsRepo, callId: "c", entry: ended, userId: "ann" });
  expect(await savedWords()).toEqual(["It's me", "Bye"]);
  callActions.resetStore();
});

// Before the other tests of the hook: a database that is ready once stays so.
it("waits for the database, and saves nothing when the user has switched it off by then", async () => {
  database.ready = false;
  const { rerender } = renderHook(useCallPersistence);
  persistEndedCall({ callId: "early", entry: entry() });
  database.ready = true;
  await act(async () => rerender());
  expect(saveTranscript).toHaveBeenCalledOnce();

  transcriptPreferencesActions.setSaveCallTranscripts(false);
  persistEndedCall({ callId: "unwanted", entry: entry() });
  expect(saveTranscript).toHaveBeenCalledOnce();
  expect(rtc.clearCall.mock.calls).toEqual([["early"], ["unwanted"]]);
});

it("keeps trying, later and later, under the user and the time of the call, though they sign out", async () => {
  const { queryClient } = createTestBackend({});
  saveTranscript.mockImplementation(async () => {
    queryClient.clear();
    throw new Error("disk full");
  });
  renderHook(useCallPersistence);
  persistEndedCall({ callId: "c", entry: entry() });
  for (const delay of [0, 1000, 2000, 5000, 10_000, 30_000, 30_000]) {
    await vi.advanceTimersByTimeAsync(delay + 10);
    expect(saveTranscript).toHaveBeenCalledOnce();
    saveTranscript.mockClear();
  }
  expect(rtc.clearCall).not.toHaveBeenCalled();

  saveTranscript.mockResolvedValue(undefined);
  await vi.advanceTimersByTimeAsync(30_010);
  expect(saveTranscript).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ userUid: "ann", startTime: 1_700_000_100, endTime: 1_700_000_100 }),
    [],
    [],
  );
  expect(rtc.clearCall).toHaveBeenCalledExactlyOnceWith("c");
});

it("goes on saving a call while Android has removed the app's screens", async () => {
  const { unmount } = renderHook(useCallPersistence);
  callActions.addCall("c", entry({ state: "connected", startTime: 1_700_000_000_000 }));
  unmount();
  const line = { kind: MessageKind.Dtmf, segmentId: "1", text: "4111", sender: "", createdAt: 1 } as const;
  callActions.addMessage("c", line);
  await vi.advanceTimersByTimeAsync(600);
  expect(saveProgress).toHaveBeenCalledOnce();
  persistEndedCall({ callId: "c", entry: useCallStore.getState().calls.get("c") ?? entry() });
  await vi.advanceTimersByTimeAsync(0);
  expect(saveTranscript).toHaveBeenCalledOnce();
  callActions.resetStore();
});

it("keeps nothing of a call in which its user switched the saving off, even if a sign-out ends it", async () => {
  renderHook(useCallPersistence);
  callActions.addCall("c", entry({ state: "connected", startTime: 1_700_000_000_000 }));
  const line = { kind: MessageKind.Dtmf, segmentId: "1", text: "4111", sender: "", createdAt: 1 } as const;
  callActions.addMessage("c", line);
  await vi.advanceTimersByTimeAsync(600);
  expect(saveProgress).toHaveBeenCalledOnce();

  transcriptPreferencesActions.setSaveCallTranscripts(false);
  for (const { reset } of getSignOutResets()) reset();
  await vi.advanceTimersByTimeAsync(0);
  expect(forget).toHaveBeenCalledExactlyOnceWith("c", "ann");
  expect(saveTranscript).not.toHaveBeenCalled();
});

it.each([
  ["whose ended screen was closed before the line confirmed the end", { isEnding: true }],
  ["that a sign-out took from the app", { startTime: 1_700_000_000_000 }],
])("saves a call %s", async (_why, fields) => {
  renderHook(useCallPersistence);
  callActions.addCall("c", entry(fields));
  callActions.resetStore();
  await vi.advanceTimersByTimeAsync(0);
  expect(saveTranscript).toHaveBeenCalledOnce();
});
