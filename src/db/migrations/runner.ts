import type { DbHandle } from "#/src/platform/sqlite";

export interface MigrationOptions {
  /** Where the database files lie. */
  databaseDirectory?: string;
}

export interface Migration {
  version: number;
  name: string;
  up: string | ((connection: DbHandle, options: MigrationOptions) => Promise<void>);
}

export async function getUserVersion(connection: DbHandle): Promise<number> {
  const row = await connection.getFirstAsync<{ user_version: number | null }>("PRAGMA user_version");
  return row?.user_version ?? 0;
}

/** Records each finished migration at once, so that after a failure the next run continues with the failed one. */
export async function runMigrations(
  connection: DbHandle,
  migrations: readonly Migration[],
  options: MigrationOptions = {},
): Promise<void> {
  const current = await getUserVersion(connection);
  const pending = migrations
    .filter((migration) => migration.version > current)
    .sort((a, b) => a.version - b.version);
  for (const { version, up } of pending) {
    if (typeof up === "string") await connection.execAsync(up);
    else await up(connection, options);
    await connection.execAsync(`PRAGMA user_version = ${version}`);
  }
}
