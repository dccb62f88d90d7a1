import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test } from "vitest";
import type { Statements } from "./contract";
import { createDbHandle } from "./handle";
import { openNodeDatabase } from "./node";

let directory: string;
let database: ReturnType<typeof openNodeDatabase>;

beforeEach(async () => {
  directory = mkdtempSync(join(tmpdir(), "mavu-"));
  database = openNodeDatabase(join(directory, "handle.db"));
  await database.execAsync("CREATE TABLE notes (text TEXT NOT NULL)");
});

afterEach(() => {
  database.close();
  rmSync(directory, { recursive: true });
});

const add = (statements: Statements, text: string | null) =>
  statements.runAsync("INSERT INTO notes VALUES (?)", [text]);
const texts = async () =>
  (await database.getAllAsync<{ text: string }>("SELECT text FROM notes ORDER BY rowid")).map(
    ({ text }) => text,
  );
const pause = () => new Promise((resolve) => setTimeout(resolve, 5));

test("transactions and statements of several callers run one after the other", async () => {
  const first = database.withTransaction(async (transaction) => {
    await add(transaction, "a");
    await pause();
    await add(transaction, "b");
  });
  const second = database.withTransaction((transaction) => add(transaction, "c"));
  const third = add(database, "d");
  await Promise.all([first, second, third]);
  expect(await texts()).toEqual(["a", "b", "c", "d"]);
});

test("a failed transaction takes back its own rows and nobody else's", async () => {
  const failing = database.withTransaction(async (transaction) => {
    await add(transaction, "lost");
    await pause();
    await add(transaction, null);
  });
  const other = add(database, "kept");
  await expect(failing).rejects.toThrow("NOT NULL constraint failed: notes.text");
  await other;
  expect(await texts()).toEqual(["kept"]);
});

test("a file that didn't open is opened again by the next statement", async () => {
  let attempts = 0;
  const handle = createDbHandle(async () => {
    attempts += 1;
    if (attempts === 1) throw new Error("disk is busy");
    return database;
  });
  await expect(handle.getAllAsync("SELECT 1")).rejects.toThrow("disk is busy");
  expect(await handle.getAllAsync("SELECT 1 AS one")).toEqual([{ one: 1 }]);
  expect(attempts).toBe(2);
});
