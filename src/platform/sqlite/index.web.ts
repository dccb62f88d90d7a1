import type { DbHandle, Statements } from "./contract";
import { fromExpo } from "./expo";
import { createDbHandle, openUndamaged } from "./handle";
import { untilFilesAreOurs } from "./page-lock";

export type { DbHandle, SqlValue, Statements } from "./contract";

export const defaultDatabaseDirectory: string | null = ".";

/** The engine starts with the first file; a second one opened meanwhile would start it twice. */
let opening: Promise<unknown> = Promise.resolve();

export function openDatabase(name: string, directory?: string): DbHandle {
  return createDbHandle(() => {
    const opened = opening.then(() => openUndamaged((file) => open(file, directory), name));
    opening = opened.catch(() => {});
    return opened;
  });
}

async function open(name: string, directory?: string): Promise<Statements> {
  await untilFilesAreOurs();
  // Loaded here, so that the engine is no part of what the first screen waits for.
  const { openDatabaseAsync } = await import("expo-sqlite");
  return fromExpo(await openDatabaseAsync(name, { useNewConnection: true }, directory));
}
