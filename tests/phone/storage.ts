import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";
import type { Person } from "./native/address-book";
import { createTray, type Tray } from "./tray";

/** What a phone keeps when the app is killed. */
export interface Storage {
  /** The key-value stores by their ids. */
  keyValue: Map<string, { values: Map<string, unknown>; key?: string }>;
  secureStore: Map<string, string>;
  files: Map<string, string>;
  cookies: string;
  granted: Set<string>;
  /** In the phone's own address book. */
  people: Person[];
  /** How often an app has read them all at once. */
  timesPeopleRead: number;
  /** What the user sees above all apps. */
  tray: Tray;
  /** For databases. */
  folder: string;
}

const person = (
  id: string,
  givenName: string,
  familyName: string,
  label: string,
  number: string,
): Person => ({
  id,
  givenName,
  familyName,
  phones: [{ id: `${id}-1`, label, number }],
});

export const createStorage = (): Storage => ({
  keyValue: new Map(),
  secureStore: new Map(),
  files: new Map(),
  cookies: "",
  granted: new Set(),
  timesPeopleRead: 0,
  people: [
    person("1", "Rosa", "Delgado", "mobile", "(305) 555-0129"),
    person("2", "Walter", "Novak", "ttyTdd", "+1 414-555-0131"),
  ],
  tray: createTray(),
  folder: mkdtempSync(path.join(tmpdir(), "mavu-phone-")),
});
