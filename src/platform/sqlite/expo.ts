import type { SQLiteDatabase } from "expo-sqlite";
import type { Statements } from "./contract";

export const fromExpo = (database: SQLiteDatabase): Statements => ({
  getAllAsync: (sql, params = []) => database.getAllAsync(sql, params),
  getFirstAsync: (sql, params = []) => database.getFirstAsync(sql, params),
  runAsync: async (sql, params = []) => void (await database.runAsync(sql, params)),
  execAsync: (script) => database.execAsync(script),
});
