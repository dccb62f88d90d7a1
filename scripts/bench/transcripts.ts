/*
 * Measures how long the app's call and transcript storage takes with much data, on a database
 * opened in Node. Every measurement runs inside `withDatabase`, which gives it a new, migrated
 * database in a temporary directory and removes both afterwards, so no measurement sees another's
 * rows. The results come back as rows of the benchmark's table.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DATA_MIGRATIONS } from "#/src/db/migrations";
import { runMigrations } from "#/src/db/migrations/runner";
import { createCallsRepo } from "#/src/db/repos/calls";
import { createMessagesRepo } from "#/src/db/repos/messages";
import type { TranscriptsCursor } from "#/src/db/repos/transcripts";
import { type CallRow, DB_NAME, PRAGMAS } from "#/src/db/schema";
import { openNodeDatabase } from "#/src/platform/sqlite/node";
import { growthRow, timesRow } from "./times";

const USER = "ann";
const START = 1_700_000_000;

async function withDatabase<Result>(
  work: (repos: {
    calls: ReturnType<typeof createCallsRepo>;
    messages: ReturnType<typeof createMessagesRepo>;
  }) => Promise<Result>,
): Promise<Result> {
  const directory = mkdtempSync(join(tmpdir(), "mavu-bench-"));
  const database = openNodeDatabase(join(directory, DB_NAME));
  try {
    await runMigrations(database, DATA_MIGRATIONS);
    await database.execAsync(PRAGMAS);
    // The `await` matters: without it `finally` would close the database and delete its directory
    // while `work` still runs.
    return await work({ calls: createCallsRepo(database), messages: createMessagesRepo(database) });
  } finally {
    database.close();
    rmSync(directory, { recursive: true });
  }
}

async function duration(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/**
 * Three calls in a row share a start time: indexes 0 to 2 get `START`, 3 to 5 the next second. A
 * page can end inside such a group, so the time alone wouldn't tell where the next page begins;
 * the cursor carries the uid too.
 */
const call = (index: number): CallRow => ({
  uid: `call-${index}`,
  userUid: USER,
  startTime: START + Math.floor(index / 3),
  transcriptsAvailable: 1,
});

/** A long day's call: saved at its end, read when its transcript is opened. */
export const measureLongTranscript = (lineCount = 10_000) =>
  withDatabase(async ({ calls, messages }) => {
    const lines = Array.from({ length: lineCount }, (_, index) => ({
      uid: `line-${index}`,
      callUid: "call-0",
      text: "What was said in one breath, as captions show it.",
      userId: USER,
      createdAt: START + index,
    }));
    // The elements are awaited in order, so the lines are saved before they are read. Each list
    // holds a single time, which makes the usual and the slow figure equal.
    return [
      timesRow(`saving a transcript of ${lineCount} lines`, [
        await duration(() => calls.saveTranscript(call(0), lines)),
      ]),
      timesRow("reading it", [await duration(() => messages.getByCall("call-0"))]),
    ];
  });

/** The oldest page must cost about as much as the newest, or scrolling grows slower the further it goes. */
export const measureCallPaging = (callCount = 10_000, pageSize = 20, rounds = 15) =>
  withDatabase(async ({ calls }) => {
    await Promise.all(Array.from({ length: callCount }, (_, index) => calls.save(call(index))));
    const pages: number[][] = [];
    for (let round = 0; round < rounds; round++) {
      let cursor: TranscriptsCursor | undefined;
      // 10,000 calls in pages of 20 make 500 pages, and `pages[page]` gathers one time per round.
      // With 15 rounds the 95th percentile is index 14, the slowest.
      for (let page = 0; page * pageSize < callCount; page++) {
        const start = performance.now();
        const rows = await calls.getByUser(USER, { cursor, limit: pageSize });
        const times = pages[page] ?? [];
        pages[page] = times;
        times.push(performance.now() - start);
        const last = rows.at(-1);
        if (last) cursor = { timestamp: last.startTime, uid: last.uid };
      }
    }
    // The first query of a round has no cursor, so index 0 is the newest page. Without calls both
    // lists are empty, the medians are NaN, and the growth row counts as beyond its limit.
    const [newest = []] = pages;
    const oldest = pages.at(-1) ?? [];
    return [
      timesRow(`the newest page of ${callCount} calls`, newest),
      timesRow("the oldest page", oldest),
      growthRow("the oldest against the newest", newest, oldest, 3),
    ];
  });
