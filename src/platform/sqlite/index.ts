import { defaultDatabaseDirectory as expoDirectory, openDatabaseAsync } from "expo-sqlite";
import type { DbHandle } from "./contract";
import { fromExpo } from "./expo";
import { createDbHandle } from "./handle";

export type { DbHandle, SqlValue, Statements } from "./contract";

export const defaultDatabaseDirectory: string | null = expoDirectory;

export function openDatabase(name: string, directory?: string): DbHandle {
  return createDbHandle(async () =>
    fromExpo(await openDatabaseAsync(name, { useNewConnection: true }, directory)),
  );
}
