/*
 * Holds the state behind the contacts tab and turns it into the values and handlers that the
 * screen draws from. The active segment and the contacts permission give the screen state; the
 * list's own reports, through handleContactsLoaded and handleResolvedFavoritesChange, then decide
 * between rows, empty state and promotion. Favourites live in a shared store, which is refreshed
 * with numbers after each load report. Because part of that refresh is asynchronous, a generation
 * counter drops answers that a newer load has overtaken.
 */
import { useLingui } from "@lingui/react/macro";
import { useFocusEffect, useRouter } from "expo-router";
import { useCallback, useEffect, useRef, useState } from "react";
import { retryServiceProviders } from "#/src/api/queries/service-providers";
import { useGetUser } from "#/src/api/queries/user";
import { CallKind, startCall } from "#/src/features/calls";
import { useDebugOverrides } from "#/src/foundation/debug";
import { getDemoCallNumber } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import {
  type ContactsSegment,
  getLastContactsSegment,
  setLastContactsSegment,
} from "#/src/foundation/navigation-memory";
import { MavuContactsModule, type MinimalContact } from "#/src/platform/contacts";
import {
  favoritesActions,
  MOCK_FAVORITE_IDS,
  useFavoritesStore,
} from "#/src/services/contacts/favorites-store";
import {
  shouldShowFirstCallContactsPromotion,
  usePromotionsStore,
} from "#/src/services/contacts/promotions-store";
import { usePermission } from "#/src/services/permissions";
import type { ContactsLoadedEvent, ContactsPromotion } from "../list-view/contract";
import { useContactsReferral } from "../referral/use-contacts-referral";
import { useDetailsNavigator } from "../use-details-navigator";
import { useContactsFavorites } from "./use-contacts-favorites";
import { useProviderList } from "./use-provider-list";

type ContactsScreenState =
  "contacts-list" | "favorites-list" | "providers-list" | "permission-denied" | "permission-required";

const SEGMENTS: readonly ContactsSegment[] = ["contacts", "favorites", "providers"];
const logger = getLogger("contacts");

/**
 * Gives undefined for anything that isn't a known segment, so a debug value of unknown type can be
 * passed in directly.
 */
const asSegment = (value: unknown) => SEGMENTS.find((segment) => segment === value);

/** Contacts and favourites need the permission to read the phone's contacts, the service directory doesn't. */
function getScreenState(
  segment: ContactsSegment,
  { isAllowed, isBlocked }: ReturnType<typeof usePermission>,
): ContactsScreenState {
  // Providers pass even without the permission: "providers" gives "providers-list", while
  // "contacts" has to be allowed to give "contacts-list".
  if (segment === "providers" || isAllowed) return `${segment}-list`;
  return isBlocked ? "permission-denied" : "permission-required";
}

/** Updates the favourites' numbers from their contacts, and gives a number to old favourites that have none. */
async function hydrateFavorites(isCurrent: () => boolean): Promise<void> {
  const { favoriteIds, favoriteItems } = useFavoritesStore.getState();
  // An id may be in both lists, and the set asks for it once: ids [a] and items for a and b give
  // [a, b].
  const ids = [...new Set([...favoriteIds, ...favoriteItems.map(({ contactId }) => contactId)])];
  if (ids.length === 0) return;
  try {
    const contacts = await MavuContactsModule.getMinimalContactsByIds(ids);
    // A newer load may have been reported during the await. Its data is fresher, so this answer
    // must not overwrite it.
    if (!isCurrent()) return;
    favoritesActions.hydrateLegacyFavorites(contacts);
    favoritesActions.updateNumbers(contacts);
  } catch (error) {
    // The favourites stay as they are stored when the lookup fails.
    if (isCurrent()) logger.warn("favorite contacts lookup failed", { error });
  }
}

async function findFirstNumber(contactId: string): Promise<string> {
  const contact = await MavuContactsModule.getContactDetail(contactId);
  // Uses || so that an empty number falls back too, not just a missing one. The contact id then
  // stands in the number's place, so the details can still be opened.
  return contact?.phones[0]?.value || contactId;
}

export function useContactsController() {
  const { t } = useLingui();
  const router = useRouter();
  const { pushToDetail, pushToServiceProvider } = useDetailsNavigator();
  const { forceSegment, forceEmptyContacts, promotionMock, useMockFavorites } = useDebugOverrides("contacts");
  const contactsPermission = usePermission("contacts");
  const isCallFailedPromotionVisible = usePromotionsStore(
    (state) => state.contacts.callFailedPromotionVisible,
  );
  const { data: successfulCallsCount } = useGetUser((user) => user.stats?.calls_count);
  const { items: providers, status: providerStatus } = useProviderList();

  // The getter is passed uncalled, so React runs it for the first render only.
  const [activeSegment, showSegment] = useState(getLastContactsSegment);
  const [searchQuery, setSearchQuery] = useState("");
  const [isSearchFocused, setIsSearchFocused] = useState(false);
  // contactsLoaded tells a list that has not reported yet from one that reported zero contacts.
  // Without it the empty state would show during loading.
  const [loaded, setLoaded] = useState({ contactsLoaded: false, contactsCount: 0 });
  // The count is kept with the ids it was reported for, so that it can be ignored once the
  // favourites change.
  const [resolved, setResolved] = useState<{ count: number; favoriteItemIdsKey: string }>();
  // A ref, because raising it must not cause a render and a running lookup has to read the latest
  // value, not the one from its own render.
  const contactsLoadGeneration = useRef(0);

  useEffect(() => {
    const forced = asSegment(forceSegment);
    // Calls showSegment and not changeSegment, so a forced segment is not stored as the user's
    // last one.
    if (forced) showSegment(forced);
  }, [forceSegment]);
  useEffect(() => {
    // Compared with true and false exactly: an override that is not set leaves the user's
    // favourites alone.
    if (useMockFavorites === true) favoritesActions.setIds([...MOCK_FAVORITE_IDS]);
    if (useMockFavorites === false) favoritesActions.clear();
  }, [useMockFavorites]);

  // Runs when the screen gains focus and when the segment changes while it has focus. Without
  // useCallback the effect would run again after every render.
  useFocusEffect(
    useCallback(() => {
      if (activeSegment === "providers") retryServiceProviders();
    }, [activeSegment]),
  );

  // Shows the segment and remembers it for the next mount. The favourites hook gets this same
  // function, so adding a favourite also moves the user to that segment.
  const changeSegment = (segment: ContactsSegment) => {
    showSegment(segment);
    setLastContactsSegment(segment);
  };
  const favorites = useContactsFavorites({
    openContactsModal: () => router.navigate("/(app)/contacts-modal"),
    pushToDetail,
    setActiveSegment: changeSegment,
  });
  const referral = useContactsReferral();

  const screenState = getScreenState(activeSegment, contactsPermission);
  // Focus counts as searching before anything is typed. A query of spaces alone does not.
  const isSearching = isSearchFocused || searchQuery.trim() !== "";
  // The debug override makes the list count as empty even before it has reported, and whatever
  // number of contacts it has.
  const isEmpty = Boolean(forceEmptyContacts) || (loaded.contactsLoaded && loaded.contactsCount === 0);

  function getPromotion(): ContactsPromotion | null {
    if (!loaded.contactsLoaded || isEmpty || isSearching || screenState !== "contacts-list") return null;
    const body = t`Choose a contact from the list below`;
    // The failed call is tested first, so it wins when both promotions would apply.
    if (isCallFailedPromotionVisible || promotionMock === "Call Failed")
      return { variant: "call-failed", title: t`Try again with another contact.`, body };
    return shouldShowFirstCallContactsPromotion({ promotionMock, successfulCallsCount })
      ? { variant: "first-call", title: t`Make your first live transcribed call`, body }
      : null;
  }

  // The order is part of the key: favourites a, b and b, a give different keys, so a reorder also
  // makes the reported count stale until the list reports again.
  const favoriteItemIdsKey = favorites.favoriteItems.map(({ id }) => id).join("\n");

  // The two hooks are spread first, so a property written below them wins over one of the same
  // name.
  return {
    ...favorites,
    ...referral,
    contactsPermission,
    activeSegment,
    searchQuery,
    setSearchQuery,
    isSearchFocused,
    setIsSearchFocused,
    providers,
    providerStatus,
    screenState,
    contactsPromotion: getPromotion(),
    /** May be true although `showContactsEmptyState` is, which the debug sheet can force. */
    hasRows: loaded.contactsCount > 0,
    showContactsEmptyState: screenState === "contacts-list" && isEmpty && !isSearching,
    /** Null until the list has reported about the current favourites. */
    resolvedFavoritesCount: resolved?.favoriteItemIdsKey === favoriteItemIdsKey ? resolved.count : null,

    setActiveSegment(segment: ContactsSegment): void {
      changeSegment(segment);
      // Editing ends when the user moves away, so coming back does not reopen the favourites in
      // edit mode.
      if (segment !== "favorites") favorites.setIsFavoritesEditing(false);
    },

    /** Also switches to the favourites' segment, the only one where they can be edited. */
    handleFavoritesEditingChange(isEditing: boolean): void {
      if (isEditing) changeSegment("favorites");
      favorites.setIsFavoritesEditing(isEditing);
    },

    async handleContactPress(contactId: string, _name: string): Promise<void> {
      if (activeSegment === "providers") {
        // In this segment the pressed id belongs to a provider row, not to a contact. An id
        // without a row does nothing.
        const row = providers.find(({ id }) => id === contactId);
        if (row) pushToServiceProvider({ serviceProviderId: row.id, phoneNumber: row.phoneNumber });
        return;
      }
      try {
        pushToDetail({ phoneNumber: await findFirstNumber(contactId), contactId });
      } catch (error) {
        logger.warn("contact detail lookup failed", { contactId, error });
      }
    },

    handleContactsLoaded(payload: ContactsLoadedEvent): void {
      // Raised for both kinds of payload, so a list of contacts also cancels the effect of a
      // lookup that is still running.
      const generation = ++contactsLoadGeneration.current;
      // An array carries the contacts themselves, so the favourites can be updated at once without
      // a lookup.
      if (Array.isArray(payload)) {
        setLoaded({ contactsLoaded: true, contactsCount: payload.length });
        favoritesActions.hydrateLegacyFavorites(payload as MinimalContact[]);
        favoritesActions.updateNumbers(payload as MinimalContact[]);
        return;
      }
      // A payload without loaded counts as loaded. The count wins over the length of contacts: {
      // count: 5, contacts: [] } gives 5, and neither of them gives 0.
      setLoaded({
        contactsLoaded: payload.loaded ?? true,
        contactsCount: payload.count ?? payload.contacts?.length ?? 0,
      });
      void hydrateFavorites(() => generation === contactsLoadGeneration.current);
    },

    // The ids must be joined in the same way as favoriteItemIdsKey, or the count would never match
    // the current favourites.
    handleResolvedFavoritesChange: (count: number, favoriteItemIds: readonly string[]) =>
      setResolved({ count, favoriteItemIdsKey: favoriteItemIds.join("\n") }),

    // A blocked permission is changed in the settings; otherwise the user can still be asked here.
    handleEnableContacts: () =>
      void (contactsPermission.isBlocked ? contactsPermission.openSettings() : contactsPermission.request()),

    handleTryDemoCall: () => void startCall(CallKind.Demo, getDemoCallNumber(), "contacts"),

    openSystemAddContact: () =>
      void MavuContactsModule.presentCreateForm().catch((error) =>
        logger.warn("create contact form failed", { error }),
      ),
  };
}
