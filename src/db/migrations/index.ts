import type { DbHandle } from "#/src/platform/sqlite";
import { DATA_INIT_SQL, LIVE_TRANSCRIBE_INIT_SQL } from "../schema";
import { ensureCanonicalColumns, normalizeCanonicalTimestamps, restoreCanonicalColumnNames } from "./columns";
import { importPreproductionLtRowsFromDataDb } from "./preproduction-import";
import type { Migration } from "./runner";

/** An old table gets its missing columns before the script that builds indexes on them. */
const createSchema = (script: string) => async (connection: DbHandle) => {
  await restoreCanonicalColumnNames(connection);
  await ensureCanonicalColumns(connection);
  await connection.execAsync(script);
  await normalizeCanonicalTimestamps(connection);
};

async function restoreColumns(connection: DbHandle): Promise<void> {
  await restoreCanonicalColumnNames(connection);
  await normalizeTimestamps(connection);
}

async function normalizeTimestamps(connection: DbHandle): Promise<void> {
  await ensureCanonicalColumns(connection);
  await normalizeCanonicalTimestamps(connection);
}

export const DATA_MIGRATIONS: readonly Migration[] = [
  { version: 1, name: "canonical-data-schema", up: createSchema(DATA_INIT_SQL) },
  { version: 2, name: "restore-canonical-data-columns", up: restoreColumns },
  { version: 3, name: "normalize-canonical-data-timestamps", up: normalizeTimestamps },
  { version: 4, name: "number-call-messages", up: ensureCanonicalColumns },
];

export const LIVE_TRANSCRIBE_MIGRATIONS: readonly Migration[] = [
  { version: 1, name: "canonical-live-transcribe-schema", up: createSchema(LIVE_TRANSCRIBE_INIT_SQL) },
  { version: 2, name: "restore-canonical-live-transcribe-columns", up: restoreColumns },
  { version: 3, name: "normalize-canonical-live-transcribe-timestamps", up: normalizeTimestamps },
  { version: 4, name: "import-preproduction-lt-rows-from-data-db", up: importPreproductionLtRowsFromDataDb },
];
