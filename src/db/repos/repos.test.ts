import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import type { CallMessageRow, CallRow } from "../schema";
import { createTestDatabases } from "../test-databases";
import { createCallsRepo } from "./calls";
import { createLtMessagesRepo, createLtSessionsRepo } from "./live-transcribe";
import { createMessagesRepo } from "./messages";
import { createVoicemailRepo } from "./voicemail";

async function openRepos() {
  const { directory, data, liveTranscribe, initialize } = createTestDatabases();
  await initialize();
  return {
    directory,
    calls: createCallsRepo(data),
    messages: createMessagesRepo(data),
    sessions: createLtSessionsRepo(liveTranscribe),
    lines: createLtMessagesRepo(liveTranscribe),
    voicemail: createVoicemailRepo(data),
  };
}

const call = (uid: string, more: Partial<CallRow> = {}): CallRow => ({
  uid,
  userUid: "ann",
  callSid: `sid-${uid}`,
  startTime: 100,
  transcriptsAvailable: 1,
  ...more,
});
const line = (uid: string, callUid: string, more: Partial<CallMessageRow> = {}): CallMessageRow => ({
  uid,
  callUid,
  text: uid,
  userId: "ann",
  createdAt: 100,
  ...more,
});
const uids = (rows: { uid: string }[]) => rows.map(({ uid }) => uid);

test("pages of calls and sessions that share a second show each once, newest first", async () => {
  const { calls, sessions } = await openRepos();
  const saved = [
    ["a", 100],
    ["b", 100],
    ["c", 100],
    ["d", 99],
    ["e", 101],
  ] as const;
  for (const [uid, time] of saved) {
    await calls.save(call(uid, { startTime: time }));
    await sessions.save({ uid, userId: "ann", createdAt: time });
  }
  await calls.save(call("unlisted", { transcriptsAvailable: 0 }));
  await calls.save(call("bob's", { userUid: "bob" }));

  const callPages: string[][] = [];
  for (let cursor: { timestamp: number; uid: string } | undefined; ; ) {
    const page = await calls.getByUser("ann", { cursor, limit: 2 });
    callPages.push(uids(page));
    const last = page.at(-1);
    if (page.length < 2 || !last) break;
    cursor = { timestamp: last.startTime, uid: last.uid };
  }
  expect(callPages).toEqual([["e", "c"], ["b", "a"], ["d"]]);
  expect(uids(await sessions.getByUser("ann", { cursor: { timestamp: 100, uid: "c" } }))).toEqual([
    "b",
    "a",
    "d",
  ]);
  expect(await calls.countByUser("ann")).toBe(5);
  expect([await calls.getByUser(""), await calls.countByUser("")]).toEqual([[], 0]);
  expect(await calls.getByUser("ann", { limit: 0 })).toEqual([]);
});

test("a transcript is saved whole or not at all, and listed only with lines", async () => {
  const { calls, messages } = await openRepos();
  const lines = Array.from({ length: 400 }, (_, index) =>
    line(`line-${String(index).padStart(3, "0")}`, "a"),
  );
  await calls.saveTranscript(call("a", { transcriptsAvailable: 0 }), lines);
  expect(uids(await calls.getByUser("ann"))).toEqual(["a"]);
  expect(uids(await messages.getByCall("a"))).toEqual(uids(lines));

  await expect(calls.saveTranscript(call("b"), [line("x", "b"), line("y", "missing")])).rejects.toThrow(
    "FOREIGN KEY constraint failed",
  );
  expect(await calls.getById("b")).toBeNull();

  await calls.saveTranscript(call("a"), []);
  expect(await calls.countByUser("ann")).toBe(0);
});

test("a second save replaces only what can change", async () => {
  const { calls, messages, sessions, lines, voicemail } = await openRepos();
  await calls.save(call("a", { title: "Doctor" }));
  await calls.save(call("a", { userUid: "bob", startTime: 5, endTime: 130 }));
  expect(await calls.getById("a")).toEqual({
    ...call("a"),
    withNumber: null,
    endTime: 130,
    title: null,
  });

  await messages.saveBatch([line("m", "a"), line("m", "a", { text: "later", createdAt: 1 })]);
  expect(await messages.getByCall("a")).toEqual([line("m", "a", { dtmf: 0, text: "later", position: null })]);

  await sessions.save({ uid: "s", title: "Class", userId: "ann", createdAt: 7 });
  await sessions.save({ uid: "s", userId: "bob", createdAt: 8 });
  expect(await sessions.getById("s")).toEqual({ uid: "s", title: null, userId: "ann", createdAt: 7 });
  const spoken = { uid: "l", sessionUid: "s", text: "one", userId: "ann", createdAt: 7 };
  await lines.saveBatch([spoken]);
  await lines.saveBatch([{ ...spoken, text: "two", createdAt: 9 }]);
  expect(await lines.getBySession("s")).toEqual([{ ...spoken, text: "two" }]);

  await voicemail.save({ uid: "v", userId: "ann", transcriptionText: "hi" });
  await voicemail.save({ uid: "v", userId: "bob" });
  expect(await voicemail.get("ann", "v")).toEqual({ uid: "v", userId: "ann", transcriptionText: null });
  expect(await voicemail.get("bob", "v")).toBeNull();
  expect(await voicemail.getMany("ann", ["v", "v", "w"])).toHaveLength(1);
});

test("a transcript keeps the order in which it was said when the clock is set back, also in an old file", async () => {
  const { calls, messages, sessions, lines } = await openRepos();
  const at = (position: number) => ({ createdAt: 100 - position, position });
  await calls.saveProgress(call("a"), [line("first", "a", at(0)), line("misheard", "a", at(1))], []);
  await calls.saveProgress(call("a"), [line("second", "a", at(1)), line("third", "a", at(2))], ["misheard"]);
  expect(uids(await messages.getByCall("a"))).toEqual(["first", "second", "third"]);
  await calls.saveTranscript(call("old"), [
    line("late", "old", { createdAt: 9 }),
    line("early", "old", { createdAt: 8 }),
  ]);
  expect(uids(await messages.getByCall("old"))).toEqual(["early", "late"]);

  await sessions.save({ uid: "s", userId: "ann", createdAt: 100 });
  const said = ["one", "two", "three"].map((text, index) => ({
    uid: text,
    sessionUid: "s",
    text,
    userId: "ann",
    createdAt: 100 - index,
  }));
  for (const spoken of said) await lines.saveBatch([spoken]);
  await lines.saveBatch(said.slice(0, 1));
  expect(uids(await lines.getBySession("s"))).toEqual(["one", "two", "three"]);
});

test("deleting takes a user's own transcripts with their lines and leaves the rest", async () => {
  const { calls, messages } = await openRepos();
  for (const uid of ["a", "b", "c", "d"]) await calls.saveTranscript(call(uid), [line(`${uid}1`, uid)]);
  await calls.saveTranscript(call("bob's", { userUid: "bob" }), [line("bob1", "bob's", { userId: "ann" })]);
  await calls.save(call("unlisted", { transcriptsAvailable: 0 }));

  await calls.delete("bob's", "ann");
  await calls.deleteBatch(["a", "bob's"], "ann");
  expect(uids(await calls.getByUser("ann"))).toEqual(["d", "c", "b"]);
  await calls.deleteAllExcept("ann", ["c"]);
  expect(uids(await calls.getByUser("ann"))).toEqual(["c"]);
  expect(await messages.getByCall("b")).toEqual([]);
  await calls.deleteAllExcept("ann", []);
  expect(await calls.countByUser("ann")).toBe(0);
  expect(await calls.getById("unlisted")).not.toBeNull();
  expect(uids(await messages.getByCall("bob's"))).toEqual(["bob1"]);
  await messages.deleteAll("ann");
  expect(await messages.getByCall("bob's")).toEqual([]);
});

test("deleted words stand nowhere in the files", async () => {
  const { directory, calls, voicemail } = await openRepos();
  const words = "nobody is to read this";
  const isWritten = () =>
    readdirSync(directory).some((file) => readFileSync(join(directory, file)).includes(words));
  const lines = Array.from({ length: 300 }, (_, index) => line(`${index}`, "a", { text: words }));
  await calls.saveTranscript(call("a"), lines);
  await voicemail.save({ uid: "v", userId: "ann", transcriptionText: words });
  expect(isWritten()).toBe(true);
  await calls.deleteAll("ann");
  await voicemail.delete("ann", "v");
  expect(isWritten()).toBe(false);
});

test("calls with a saved transcript are found by the id of the call records", async () => {
  const { calls } = await openRepos();
  await calls.save(call("a"));
  await calls.save(call("b", { transcriptsAvailable: 0 }));
  const found = await calls.getAvailableTranscriptRowsByCallSids("ann", ["sid-a", "", "sid-a", "sid-b"]);
  expect(uids(found)).toEqual(["a"]);
  await calls.markTranscriptsAvailable("b");
  expect(await calls.getAvailableTranscriptRowsByCallSids("ann", ["sid-b"])).toHaveLength(1);
});
