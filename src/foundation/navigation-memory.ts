/*
 * Keeps the last active tab and the last contacts segment under two keys of one key-value store.
 * What is read back is checked against the known names, so a missing or outdated value turns into
 * a default instead of reaching the caller.
 */
import { openKeyValue } from "#/src/platform/key-value";

const TAB_NAMES = ["recents", "contacts", "dialer", "voicemail", "settings"] as const;
/**
 * Derived from the list, so a name added there joins both the type and the check at run time.
 */
export type TabName = (typeof TAB_NAMES)[number];

const CONTACTS_SEGMENTS = ["contacts", "favorites", "providers"] as const;
export type ContactsSegment = (typeof CONTACTS_SEGMENTS)[number];

const LAST_TAB_KEY = "last-active-tab";
const LAST_CONTACTS_SEGMENT_KEY = "last-contacts-segment";

const memory = openKeyValue("mavu.navigation");

export const isTabName = (name: string | undefined): name is TabName => TAB_NAMES.some((tab) => tab === name);

export function getLastTab(): TabName {
  const stored = memory.getString(LAST_TAB_KEY);
  return isTabName(stored) ? stored : "recents";
}

/** Only a segment right below the tabs counts: other screens have a segment "settings" too. */
export function rememberTab(segments: readonly string[]): void {
  // Without "(tabs)" indexOf gives -1 and this reads the first segment, which could be a tab's
  // name by chance; hence the separate test for "(tabs)" below.
  const tab = segments[segments.indexOf("(tabs)") + 1];
  if (segments.includes("(tabs)") && isTabName(tab)) memory.set(LAST_TAB_KEY, tab);
}

export function getLastContactsSegment(): ContactsSegment {
  const stored = memory.getString(LAST_CONTACTS_SEGMENT_KEY);
  return CONTACTS_SEGMENTS.find((segment) => segment === stored) ?? "contacts";
}

export function setLastContactsSegment(segment: ContactsSegment): void {
  memory.set(LAST_CONTACTS_SEGMENT_KEY, segment);
}

/**
 * Forgets the contacts segment along with the tab; both getters then answer their defaults.
 */
export function clearLastTab(): void {
  memory.remove(LAST_TAB_KEY);
  memory.remove(LAST_CONTACTS_SEGMENT_KEY);
}
