import type { RankedContact } from "#/src/platform/contacts";
import { useShownContactsStore } from "../shown-contacts-store";

export interface SuggestedContact {
  id: string;
  name: string;
  firstName: string;
  lastName: string;
  initials: string;
  phoneNumber: string;
}

type ShownCounts = Readonly<Record<string, number>>;

const STRONG_SCORE_THRESHOLD = 6;
const MAX_SUGGESTION_SHOWS = 3;

export const toSuggestedContact = ({
  id,
  displayName,
  firstName,
  lastName,
  initials,
  phoneNumbers,
}: RankedContact): SuggestedContact => ({
  id,
  name: displayName,
  firstName,
  lastName,
  initials,
  phoneNumber: phoneNumbers[0] ?? "",
});

const timesShown = (id: string, shownCounts: ShownCounts): number => shownCounts[id] ?? 0;

const canShowContact = (id: string, shownCounts: ShownCounts): boolean =>
  timesShown(id, shownCounts) < MAX_SUGGESTION_SHOWS;

/**
 * Contacts with a high score come first, then those with a low one, the least suggested ahead. Contacts without a score
 * fill up the selection, and while there are enough of them, none is suggested more than three times.
 */
export function pickSelection(ranked: readonly RankedContact[], count: number): RankedContact[] {
  const { shownCounts } = useShownContactsStore.getState();
  const leastShownFirst = (contacts: RankedContact[]) =>
    contacts.sort(
      (a, b) => timesShown(a.id, shownCounts) - timesShown(b.id, shownCounts) || b.score - a.score,
    );
  const picked = [
    ...leastShownFirst(ranked.filter(({ score }) => score >= STRONG_SCORE_THRESHOLD)),
    ...leastShownFirst(ranked.filter(({ score }) => score > 0 && score < STRONG_SCORE_THRESHOLD)),
  ];
  const weak = ranked.filter(({ score }) => score <= 0);
  const eligible = weak.filter(({ id }) => canShowContact(id, shownCounts));
  const fill = eligible.length >= count - picked.length ? eligible : weak;
  return [...picked, ...fill].slice(0, count);
}
