import { createKeptStore } from "#/src/foundation/storage/kept-store";

export interface Caller {
  contactId: string;
  name: string;
  /** Which of the contact's several numbers it is, such as "Work". */
  label?: string;
  pictureUri?: string;
}

export type Callers = ReadonlyMap<string, Caller>;

interface KnownCallers {
  /** By their numbers. */
  callers: Record<string, Caller>;
}

const useKnownCallers = createKeptStore<KnownCallers>("known-callers", () => ({ callers: {} }));

/** The numbers of the lists that are open. */
const openLists = new Set<readonly string[]>();

const write = (callers: Callers) => JSON.stringify([...callers].sort(([a], [b]) => (a < b ? -1 : 1)));
export const isSame = (a: Callers, b: Callers): boolean => write(a) === write(b);

/** Shown at once when a list opens, also at the next start: the phone takes a while to read all contacts. */
export const getKnownCallers = (): Callers => new Map(Object.entries(useKnownCallers.getState().callers));

/** Keeps the callers found, and forgets those no longer found or whose number is in no open list. */
export function rememberCallers(phoneNumbers: readonly string[], found: Callers): void {
  const listed = new Set([...openLists].flat());
  const known = getKnownCallers();
  const others = [...known].filter(([number]) => listed.has(number) && !phoneNumbers.includes(number));
  const next = new Map([...others, ...found]);
  if (!isSame(next, known)) useKnownCallers.setState({ callers: Object.fromEntries(next) });
}

/** For a user who no longer lets the app read their contacts. */
export function forgetCallers(): void {
  useKnownCallers.setState({ callers: {} });
}

/** Answers the function that closes the list. */
export function openList(phoneNumbers: readonly string[]): () => void {
  openLists.add(phoneNumbers);
  return () => openLists.delete(phoneNumbers);
}
