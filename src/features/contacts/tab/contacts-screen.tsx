import { useLingui } from "@lingui/react/macro";
import { StyleSheet, View } from "react-native";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { useLiveTranscribeOverlayBottomInset } from "#/src/features/live-transcribe";
import { useKeyboardOverTab } from "#/src/foundation/insets";
import type { ContactsSegment } from "#/src/foundation/navigation-memory";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { MavuContactsListView } from "../list-view";
import type { ContactsListStrings, FavoritesLayout } from "../list-view/contract";
import { ContactsReferralSheet } from "../referral/contacts-referral-sheet";
import { ListState } from "./list-state";
import { useContactsController } from "./use-contacts-controller";

const FAVORITES_LAYOUT: FavoritesLayout = {
  columns: 5,
  maxVisible: 9,
  avatarSize: 36,
  cardSize: 56,
  cardWidth: 64,
};

/** The list view replaces it by what the user has searched for. */
const SEARCH_NO_RESULTS_QUERY_TOKEN = "{query}";

function useListStrings(): ContactsListStrings {
  "use memo";
  const { t } = useLingui();
  return {
    noName: t`No Name`,
    newContact: t`New Contact`,
    addFavorite: t`Add Favorite`,
    addContactOptions: t`Add contact options`,
    moreOptions: t`More options`,
    favorites: t`Favorites`,
    edit: t`Edit`,
    editFavorites: t`Edit Favorites`,
    done: t`Done`,
    clearAll: t`Clear All`,
    clearFavoritesTitle: t`Clear Favorites?`,
    clearFavoritesMessage: t`This will remove all favorite contacts.`,
    clearFavoritesConfirm: t`Clear All`,
    cancel: t`Cancel`,
    moveUp: t`Move up`,
    moveDown: t`Move down`,
    delete: t`Delete`,
    contactInfo: t`Contact info`,
    searchNoResultsTitle: t`No Results`,
    searchNoResultsMessageTemplate: t`There were no results for “${SEARCH_NO_RESULTS_QUERY_TOKEN}”.`,
    searchNoResultsTryAgain: t`Try a new search.`,
  };
}

export function ContactsScreen() {
  const { t } = useLingui();
  const topInset = useStatusBarHeight();
  const bottomInset = Math.max(useLiveTranscribeOverlayBottomInset(), useKeyboardOverTab());
  const contacts = useContactsController();
  const strings = useListStrings();
  const { activeSegment, favoriteItems, isSearchFocused, providerStatus, screenState } = contacts;
  useBackEnds(contacts.isFavoritesEditing, () => contacts.setIsFavoritesEditing(false));

  const isSkeleton = screenState === "permission-required" || screenState === "permission-denied";
  const showsProviders = screenState === "providers-list" && !isSearchFocused;

  return (
    <View className="flex-1 overflow-hidden bg-beige-weakest">
      <MavuContactsListView
        searchQuery={contacts.searchQuery}
        favoriteIds={[]}
        favoriteItems={isSkeleton ? [] : favoriteItems}
        promotion={contacts.contactsPromotion}
        segmentItems={[
          { value: "contacts", label: t`All` },
          { value: "favorites", label: t`Favorites` },
          { value: "providers", label: t`Service Directory` },
        ]}
        segmentActiveValue={activeSegment}
        segmentHidden={isSearchFocused}
        swipeToSwitchEnabled={!isSearchFocused && !isSkeleton}
        permissionSkeletonVisible={isSkeleton}
        providersLoadingVisible={showsProviders && providerStatus === "loading"}
        providersErrorVisible={showsProviders && providerStatus === "error"}
        providers={providerStatus === "ready" ? contacts.providers : []}
        favoritesLayout={FAVORITES_LAYOUT}
        favoritesEditing={activeSegment === "favorites" && contacts.isFavoritesEditing}
        bottomContentInset={bottomInset}
        headerTitle={t`Contacts`}
        searchPlaceholder={t`Search`}
        statusBarHeightDp={topInset}
        strings={strings}
        style={StyleSheet.absoluteFill}
        onSegmentChange={({ value }) => {
          if (["contacts", "favorites", "providers"].includes(value))
            contacts.setActiveSegment(value as ContactsSegment);
        }}
        onContactPress={({ id, name }) => void contacts.handleContactPress(id, name)}
        onContactsLoaded={contacts.handleContactsLoaded}
        onSearchFocusChange={({ focused }) => contacts.setIsSearchFocused(focused)}
        onSearchQueryChange={({ query }) => contacts.setSearchQuery(query)}
        onFavoritePress={({ phoneNumber }) => contacts.handleFavoritePress(phoneNumber)}
        onFavoriteInfoPress={({ contactId, phoneNumber }) =>
          contacts.handleFavoriteInfoPress(contactId, phoneNumber)
        }
        onFavoritesEditingChange={({ isEditing }) => contacts.handleFavoritesEditingChange(isEditing)}
        onFavoriteDelete={({ id }) => contacts.handleFavoriteDelete(id)}
        onFavoritesReorder={({ orderedIds }) => contacts.handleFavoritesReorder(orderedIds)}
        onResolvedFavoritesChange={({ count, favoriteItemIds }) =>
          contacts.handleResolvedFavoritesChange(count, favoriteItemIds)
        }
        onManageFavorites={contacts.openManageFavorites}
        onClearFavorites={contacts.handleClearFavorites}
        onNewContact={contacts.openSystemAddContact}
        onReferral={contacts.handleReferral}
      />
      <ListState contacts={contacts} topInset={topInset} bottomInset={bottomInset} />
      <ContactsReferralSheet
        isPresented={contacts.isReferralSheetPresented}
        isShareInProgress={contacts.isReferralShareInProgress}
        onDismissRequest={contacts.closeReferralSheet}
        onTextMessagePress={() => void contacts.handleReferralTextMessagePress()}
        onLinkPress={() => void contacts.handleReferralLinkPress()}
      />
    </View>
  );
}
