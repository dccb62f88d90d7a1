import { wait } from "#/packages/core/wait";
import type { DbHandle, Statements } from "./contract";
import { fromExpo } from "./expo";
import { createDbHandle, openUndamaged } from "./handle";
import { untilFilesAreOurs } from "./page-lock";

export type { DbHandle, SqlValue, Statements } from "./contract";

export const defaultDatabaseDirectory: string | null = ".";

/** Files are opened one after the other: the first one starts the engine, and two at once would start it twice. */
let opening: Promise<unknown> = Promise.resolve();

export function openDatabase(name: string, directory?: string): DbHandle {
  return createDbHandle(() => {
    const opened = opening.then(() => openUndamaged((file) => open(file, directory), name));
    opening = opened.catch(() => {});
    return opened;
  });
}

/** Loaded with the first database: the first screen doesn't wait for the engine. */
const loadEngine = () => import("expo-sqlite");
/** The engine's script is requested twice if need be: without it, the app has no database until the next start. */
const RETRY_MS = 1000;

async function open(name: string, directory?: string): Promise<Statements> {
  await untilFilesAreOurs();
  const { openDatabaseAsync } = await loadEngine().catch(() => wait(RETRY_MS).then(loadEngine));
  return fromExpo(await openDatabaseAsync(name, { useNewConnection: true }, directory));
}
