import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";

/** What a phone keeps when the app is killed. */
export interface Storage {
  /** The key-value stores by their ids. */
  keyValue: Map<string, { values: Map<string, unknown>; key?: string }>;
  secureStore: Map<string, string>;
  files: Map<string, string>;
  cookies: string;
  granted: Set<string>;
  /** For databases. */
  folder: string;
}

export const createStorage = (): Storage => ({
  keyValue: new Map(),
  secureStore: new Map(),
  files: new Map(),
  cookies: "",
  granted: new Set(),
  folder: mkdtempSync(path.join(tmpdir(), "mavu-phone-")),
});
