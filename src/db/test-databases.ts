/*
 * Gives a test two database files on disk and cleans up after it. Call it while a test runs,
 * because onTestFinished registers with the current test. The databases stay untouched until the
 * test calls initialize.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { onTestFinished } from "vitest";
import { openNodeDatabase } from "#/src/platform/sqlite/node";
import { initDatabase } from "./init-database";
import { DB_NAME, LT_DB_NAME } from "./schema";

/** Both database files without tables, in a temporary folder that is deleted after the test. */
export function createTestDatabases() {
  const directory = mkdtempSync(join(tmpdir(), "mavu-"));
  const data = openNodeDatabase(join(directory, DB_NAME));
  const liveTranscribe = openNodeDatabase(join(directory, LT_DB_NAME));
  // Both files are closed before their folder goes, since some systems refuse to delete an open
  // file.
  onTestFinished(() => {
    data.close();
    liveTranscribe.close();
    rmSync(directory, { recursive: true });
  });

  const initialize = async () => {
    await initDatabase(data, "data", directory);
    await initDatabase(liveTranscribe, "live-transcribe", directory);
  };
  return { directory, data, liveTranscribe, initialize };
}
