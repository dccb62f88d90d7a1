import { defaultDatabaseDirectory as expoDirectory, openDatabaseAsync } from "expo-sqlite";
import type { DbHandle } from "./contract";
import { fromExpo } from "./expo";
import { createDbHandle, openUndamaged } from "./handle";

export type { DbHandle, SqlValue, Statements } from "./contract";

export const defaultDatabaseDirectory: string | null = expoDirectory;

export function openDatabase(name: string, directory?: string): DbHandle {
  const open = async (file: string) =>
    fromExpo(await openDatabaseAsync(file, { useNewConnection: true }, directory));
  return createDbHandle(() => openUndamaged(open, name));
}
