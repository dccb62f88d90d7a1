import { useEffect, useRef, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { MavuContactsModule, type RankedContact } from "#/src/platform/contacts";
import { shownContactsActions, useShownContactsStore } from "../shown-contacts-store";
import { pickSelection, type SuggestedContact, toSuggestedContact } from "./selection";

const RANKED_CONTACTS_LIMIT = 15;

const logger = getLogger("suggested-contacts");

const selectRankingUser = ({ first_name, last_name, personal_number, quendo_number }: User) => ({
  firstName: first_name,
  lastName: last_name,
  personalNumber: personal_number,
  quendoNumber: quendo_number,
});

function useRankedContacts(enabled: boolean, refreshVersion: number) {
  const { data: user } = useGetUser(selectRankingUser, { enabled });
  const [ranked, setRanked] = useState<RankedContact[]>([]);
  const [answered, setAnswered] = useState<string>();
  const request = enabled && user ? `${refreshVersion} ${JSON.stringify(user)}` : undefined;

  useEffect(() => {
    if (!request || !user) return;
    let isSuperseded = false;
    const fetchRanked = async () => {
      try {
        const contacts = await MavuContactsModule.getRankedContacts(user, RANKED_CONTACTS_LIMIT);
        if (!isSuperseded) setRanked(contacts);
      } catch (error) {
        logger.warn("failed to fetch ranked contacts for suggestions", { error });
      }
      if (!isSuperseded) setAnswered(request);
    };
    // Ranking a large address book takes long, and would hold up animations.
    const waiting = requestIdleCallback(fetchRanked);
    return () => {
      isSuperseded = true;
      cancelIdleCallback(waiting);
      setAnswered(undefined);
    };
  }, [request, user]);

  return { ranked, isLoading: request !== undefined && answered !== request };
}

/** Keeps the selection until `ranked` or `count` change: counting how often a contact was shown must not change it. */
function useSelection(ranked: RankedContact[], count: number): RankedContact[] {
  const [offer, setOffer] = useState({ ranked, count, selection: pickSelection(ranked, count) });
  if (offer.ranked === ranked && offer.count === count) return offer.selection;
  const selection = pickSelection(ranked, count);
  setOffer({ ranked, count, selection });
  return selection;
}

/** Contacts to call, for a user with few calls or none. Each is counted as shown once until the next refresh. */
export function useSuggestedContacts(
  count: number,
  enabled: boolean,
): { contacts: SuggestedContact[]; isLoading: boolean } {
  const refreshVersion = useShownContactsStore((state) => state.refreshVersion);
  const { ranked, isLoading } = useRankedContacts(enabled, refreshVersion);
  const selection = useSelection(ranked, count);

  const marked = useRef({ refreshVersion, ids: new Set<string>() });
  useEffect(() => {
    if (marked.current.refreshVersion !== refreshVersion) marked.current = { refreshVersion, ids: new Set() };
    if (!enabled || isLoading) return;
    const { ids } = marked.current;
    const unmarked = selection.map(({ id }) => id).filter((id) => !ids.has(id));
    for (const id of unmarked) ids.add(id);
    shownContactsActions.markShownMany(unmarked);
  }, [enabled, isLoading, selection, refreshVersion]);

  return { contacts: selection.map(toSuggestedContact), isLoading };
}
