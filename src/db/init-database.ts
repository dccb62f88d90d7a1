import { getLogger } from "#/src/foundation/logger";
import type { DbHandle } from "#/src/platform/sqlite";
import { DATA_MIGRATIONS, LIVE_TRANSCRIBE_MIGRATIONS } from "./migrations";
import { runMigrations } from "./migrations/runner";
import { PRAGMAS } from "./schema";

type DatabaseKind = "data" | "live-transcribe";

const logger = getLogger("database");

/** Never rejects: after a failed migration, the next start of the app tries again. */
export async function initDatabase(
  connection: DbHandle,
  kind: DatabaseKind = "data",
  databaseDirectory?: string,
): Promise<void> {
  const migrations = kind === "data" ? DATA_MIGRATIONS : LIVE_TRANSCRIBE_MIGRATIONS;
  try {
    await runMigrations(connection, migrations, { databaseDirectory });
  } catch (error) {
    logger.error("Migrations failed", { error, kind });
  }
  try {
    await connection.execAsync(PRAGMAS);
  } catch (error) {
    logger.warn("Pragma setup failed, continuing with defaults", { error });
  }
}
