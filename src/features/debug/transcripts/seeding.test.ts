import { expect, test } from "vitest";
import { createCallsRepo } from "#/src/db/repos/calls";
import { createLtMessagesRepo, createLtSessionsRepo } from "#/src/db/repos/live-transcribe";
import { createMessagesRepo } from "#/src/db/repos/messages";
import { createTestDatabases } from "#/src/db/test-databases";
import {
  clearAllCalls,
  clearAllLiveTranscripts,
  seedBulkCalls,
  seedBulkLiveTranscripts,
  seedHugeCallTranscript,
  seedLong3WayCallTranscript,
  seedLongCallTranscript,
  seedLongLiveTranscript,
} from "./seeding";

async function setUp(userId = "ann") {
  const { data, liveTranscribe, initialize } = createTestDatabases();
  await initialize();
  return {
    userId,
    callsRepo: createCallsRepo(data),
    messagesRepo: createMessagesRepo(data),
    ltSessionsRepo: createLtSessionsRepo(liveTranscribe),
    ltMessagesRepo: createLtMessagesRepo(liveTranscribe),
  };
}

test.each([
  { seed: seedLongCallTranscript, speakers: 2, toneAt: 5, title: null },
  { seed: seedLong3WayCallTranscript, speakers: 3, toneAt: 6, title: expect.stringContaining(", ") },
])("a conversation of $speakers has 30 messages a minute apart; only the user sends tones", async (given) => {
  const repos = await setUp();
  await given.seed(repos);
  const [call] = await repos.callsRepo.getByUser("ann");
  expect(call).toMatchObject({ title: given.title, withNumber: expect.stringMatching(/^\+1\d{10}$/) });
  const lines = await repos.messagesRepo.getByCall(call?.uid ?? "");
  expect(lines).toHaveLength(30);
  expect(new Set(lines.map(({ userId }) => userId)).size).toBe(given.speakers);
  expect(lines[given.toneAt]).toMatchObject({ dtmf: 1, userId: "ann", text: expect.stringMatching(/^\d$/) });
  expect(lines.filter(({ dtmf, userId }) => dtmf === 1 && userId !== "ann")).toEqual([]);
  expect((lines[29]?.createdAt ?? 0) - (call?.startTime ?? 0)).toBe(29 * 60);
});

test("many calls lie back to back, the newest first; clearing leaves other users' calls", async () => {
  const repos = await setUp();
  await seedBulkCalls({ ...repos, count: 12 });
  await seedHugeCallTranscript({ ...repos, userId: "ben", count: 500 });
  const calls = await repos.callsRepo.getByUser("ann");
  expect(calls).toHaveLength(12);
  expect(calls.slice(1).map(({ endTime }) => endTime)).toEqual(
    calls.slice(0, -1).map(({ startTime }) => startTime),
  );
  await clearAllCalls(repos);
  expect(await repos.callsRepo.countByUser("ann")).toBe(0);
  const [huge] = await repos.callsRepo.getByUser("ben");
  expect(huge?.title).toBe("Huge call transcript (500 messages)");
  expect(await repos.messagesRepo.getByCall(huge?.uid ?? "")).toHaveLength(500);
});

test("live transcripts are written with their lines and cleared again", async () => {
  const repos = await setUp();
  await seedLongLiveTranscript(repos);
  await seedBulkLiveTranscripts({ ...repos, count: 3 });
  const sessions = await repos.ltSessionsRepo.getByUser("ann");
  const lines = await Promise.all(sessions.map(({ uid }) => repos.ltMessagesRepo.getBySession(uid)));
  expect(lines.map(({ length }) => length)).toEqual([1, 1, 1, 20]);
  await clearAllLiveTranscripts(repos);
  expect(await repos.ltSessionsRepo.countByUser("ann")).toBe(0);
});
