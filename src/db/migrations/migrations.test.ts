import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import type { DbHandle } from "#/src/platform/sqlite";
import { openNodeDatabase } from "#/src/platform/sqlite/node";
import { DATA_INIT_SQL, LIVE_TRANSCRIBE_INIT_SQL } from "../schema";
import { createTestDatabases } from "../test-databases";
import { DATA_MIGRATIONS, LIVE_TRANSCRIBE_MIGRATIONS } from ".";
import { getUserVersion, runMigrations } from "./runner";

const rows = (database: DbHandle, table: string) =>
  database.getAllAsync<Record<string, unknown>>(`SELECT * FROM ${table} ORDER BY uid`);

/** The SQL of all tables and indexes, each run of white space as one blank. */
const shape = async (database: DbHandle) =>
  (
    await database.getAllAsync<{ name: string; sql: string }>(
      "SELECT name, sql FROM sqlite_master WHERE sql IS NOT NULL ORDER BY name",
    )
  ).map(({ name, sql }) => `${name}: ${sql.replace(/\s+/g, " ")}`);

test("new files get the current schema and keep it at the next start", async () => {
  const { data, liveTranscribe, initialize } = createTestDatabases();
  await initialize();
  expect(await getUserVersion(data)).toBe(4);
  expect(await getUserVersion(liveTranscribe)).toBe(4);
  expect((await shape(data)).map((entry) => entry.split(":")[0])).toEqual([
    "calls",
    "idx_calls_user_time",
    "idx_messages_call",
    "idx_voicemail_user",
    "messages",
    "voicemail_transcriptions",
  ]);

  const before = [await shape(data), await shape(liveTranscribe)];
  await data.execAsync(DATA_INIT_SQL);
  await liveTranscribe.execAsync(LIVE_TRANSCRIBE_INIT_SQL);
  await initialize();
  expect([await shape(data), await shape(liveTranscribe)]).toEqual(before);
});

test("a phone's file of version 4 gets each column of a new file", async () => {
  const [former, fresh] = [createTestDatabases(), createTestDatabases()];
  await former.data.execAsync(`
    CREATE TABLE calls (uid TEXT PRIMARY KEY, userUid TEXT, withNumber TEXT, callSid TEXT, startTime INTEGER,
      endTime INTEGER, transcriptsAvailable INTEGER DEFAULT 0, title TEXT);
    CREATE TABLE messages (uid TEXT PRIMARY KEY, callUid TEXT, dtmf INTEGER, text TEXT, userId TEXT,
      createdAt INTEGER, position INTEGER);
    CREATE TABLE voicemail_transcriptions (uid TEXT PRIMARY KEY, userId TEXT, transcriptionText TEXT);
    PRAGMA user_version = 4`);
  await former.initialize();
  await fresh.initialize();
  const columns = ({ data }: typeof fresh) =>
    data.getAllAsync(`SELECT t.name || '.' || c.name AS name FROM sqlite_master t, pragma_table_info(t.name) c
      WHERE t.type = 'table' ORDER BY name`);
  expect(await columns(former)).toEqual(await columns(fresh));
});

/** A file of every version that was ever released, each with a call in the columns of its time. */
test.each([
  {
    title: "version 0: snake case, no indexed time column, no title",
    version: 0,
    schema: `
      CREATE TABLE calls (uid TEXT PRIMARY KEY, user_uid TEXT, with_number TEXT);
      CREATE TABLE messages (uid TEXT PRIMARY KEY, text TEXT);
      INSERT INTO calls VALUES ('call', 'ann', '+12125550100');
      INSERT INTO messages VALUES ('line', 'hello');`,
    call: {
      uid: "call",
      userUid: "ann",
      withNumber: "+12125550100",
      startTime: null,
      transcriptsAvailable: 0,
    },
  },
  {
    title: "version 1: old and new names side by side",
    version: 1,
    schema: `
      CREATE TABLE calls (uid TEXT PRIMARY KEY, user_uid TEXT, userUid TEXT, start_time INTEGER, startTime INTEGER,
        transcripts_available INTEGER, transcriptsAvailable INTEGER DEFAULT 0);
      INSERT INTO calls VALUES ('call', 'ann', '', 1700000000123, NULL, 1, NULL);`,
    call: { uid: "call", userUid: "ann", startTime: 1700000000, transcriptsAvailable: 1, title: null },
  },
  {
    title: "version 2: milliseconds",
    version: 2,
    schema: `${DATA_INIT_SQL}
      INSERT INTO calls (uid, userUid, startTime, endTime) VALUES ('call', 'ann', 1700000000999, 1700000001);`,
    call: { uid: "call", startTime: 1700000000, endTime: 1700000001 },
  },
])("a file of $title is brought up to date", async ({ version, schema, call }) => {
  const { data } = createTestDatabases();
  await data.execAsync(`${schema} PRAGMA user_version = ${version}`);
  await runMigrations(data, DATA_MIGRATIONS);
  expect(await getUserVersion(data)).toBe(4);
  expect(await rows(data, "calls")).toMatchObject([call]);
});

test.each([
  [1700000000123, 1700000000],
  [1700000000123.5, 1700000000],
  [1700000000, 1700000000],
  [9999999999, 9999999999],
  [10000000000, 10000000],
  ["2023-11-14 22:13:20", 1700000000],
  ["2023-11-14T22:13:20Z", 1700000000],
  ["1700000000123", 1700000000],
  ["1700000000", 1700000000],
  ["soon", "soon"],
  [null, null],
])("the stored time %s becomes %s", async (stored, expected) => {
  const { data } = createTestDatabases();
  // Without a type, the column keeps each value as it was written.
  await data.execAsync("CREATE TABLE calls (uid TEXT PRIMARY KEY, startTime)");
  await data.runAsync("INSERT INTO calls VALUES ('call', ?)", [stored]);
  await runMigrations(data, DATA_MIGRATIONS);
  expect(await rows(data, "calls")).toMatchObject([{ startTime: expected }]);
});

test("a failed migration is taken up again where it stopped, and a newer file is left alone", async () => {
  const { data } = createTestDatabases();
  const failing = { version: 2, name: "fails", up: vi.fn().mockRejectedValueOnce(new Error("disk full")) };
  const first = { version: 1, name: "first", up: "CREATE TABLE once (uid)" };
  const last = { version: 3, name: "last", up: "CREATE TABLE later (uid)" };
  await expect(runMigrations(data, [last, failing, first])).rejects.toThrow("disk full");
  expect(await getUserVersion(data)).toBe(1);
  await runMigrations(data, [last, failing, first]);
  expect(await getUserVersion(data)).toBe(3);
  await runMigrations(data, [first]);
  expect(await getUserVersion(data)).toBe(3);
});

const PREPRODUCTION = `
  CREATE TABLE lt_sessions (uid TEXT PRIMARY KEY, title TEXT, user_id TEXT, created_at INTEGER);
  CREATE TABLE lt_messages (uid TEXT PRIMARY KEY, session_uid TEXT, text TEXT, user_id TEXT, created_at INTEGER);
  INSERT INTO lt_sessions VALUES ('s1', 'Doctor', 'ann', 1700000000000), ('s2', NULL, 'ann', 1700000100);
  INSERT INTO lt_messages VALUES
    ('m1', 's1', 'hello', 'ann', 1700000001000),
    ('m2', 's1', 'no time', 'ann', NULL),
    ('m3', 's2', 'deleted', 'ann', 1700000101),
    ('m4', 'gone', 'orphan', 'ann', 1700000102);`;

const FIRST_PAGE = 4096;

test.each([
  ["from its start", 0],
  ["behind its first page", FIRST_PAGE],
])(
  "a file damaged %s is put aside for a new one, which the next start finds again",
  async (_where, start) => {
    const { directory, data, liveTranscribe, initialize } = createTestDatabases();
    const damaged = join(directory, "data.db");
    const sound = openNodeDatabase(damaged);
    await sound.execAsync(DATA_INIT_SQL);
    sound.close();
    const bytes = readFileSync(damaged);
    writeFileSync(damaged, bytes.fill("no database at all ", start));
    await initialize();
    await data.runAsync("INSERT INTO calls (uid, userUid, startTime) VALUES ('a', 'ann', 1)");

    const next = openNodeDatabase(damaged);
    expect(await next.getFirstAsync("SELECT uid FROM calls")).toEqual({ uid: "a" });
    next.close();
    expect(readFileSync(damaged, "utf8")).toContain("no database");
    expect(await getUserVersion(liveTranscribe)).toBe(LIVE_TRANSCRIBE_MIGRATIONS.at(-1)?.version);
  },
);

test("live transcripts that test builds kept beside the calls move into their own file", async () => {
  const { data, liveTranscribe, initialize } = createTestDatabases();
  await data.execAsync(`${PREPRODUCTION}
    CREATE TABLE _lt_deleted (uid TEXT PRIMARY KEY);
    INSERT INTO _lt_deleted VALUES ('s2');`);
  await initialize();
  expect(await rows(liveTranscribe, "lt_sessions")).toEqual([
    { uid: "s1", title: "Doctor", userId: "ann", createdAt: 1700000000 },
  ]);
  expect(await rows(liveTranscribe, "lt_messages")).toEqual([
    { uid: "m1", sessionUid: "s1", text: "hello", userId: "ann", createdAt: 1700000001 },
    { uid: "m2", sessionUid: "s1", text: "no time", userId: "ann", createdAt: 1700000000 },
  ]);
  const left = await data.getAllAsync("SELECT name FROM sqlite_master WHERE name LIKE '%lt_%'");
  expect(left).toEqual([]);
});

test("without the files' directory nothing is moved, dropped or recorded", async () => {
  const { data, liveTranscribe } = createTestDatabases();
  await data.execAsync(PREPRODUCTION);
  await runMigrations(data, DATA_MIGRATIONS);
  await expect(runMigrations(liveTranscribe, LIVE_TRANSCRIBE_MIGRATIONS)).rejects.toThrow(
    "databaseDirectory is required for pre-production LT import",
  );
  expect(await getUserVersion(liveTranscribe)).toBe(3);
  expect(await rows(data, "lt_sessions")).toHaveLength(2);
});
