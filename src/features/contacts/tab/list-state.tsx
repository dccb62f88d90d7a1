/*
 * Decides what covers the contacts list when it has nothing to show, working only from what
 * useContactsController returns. Search focus is checked first, then screenState picks one branch.
 * Each branch returns either null, which leaves the list in view, or an overlay that starts below
 * the segments.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import {
  ContactsEmptyState,
  FavoritesEmptyState,
  PermissionEmptyState,
  ServiceProviderErrorState,
  StateOverlay,
} from "../states";
import type { useContactsController } from "./use-contacts-controller";

const SEGMENTS_END = 160;
const FOOTER_PADDING = 24;

interface ListStateProps {
  contacts: ReturnType<typeof useContactsController>;
  topInset: number;
  bottomInset: number;
}

/** The empty or error state over a list that has nothing to show. Hidden while the user searches. */
export function ListState({ contacts, topInset, bottomInset }: ListStateProps) {
  const { t } = useLingui();
  // A topInset of 59 puts the top of the overlay at 59 + 160 = 219.
  const belowSegments = topInset + SEGMENTS_END;
  if (contacts.isSearchFocused) return null;
  switch (contacts.screenState) {
    case "permission-required":
    case "permission-denied":
      return (
        <StateOverlay top={belowSegments}>
          <PermissionEmptyState
            footerBottomPadding={FOOTER_PADDING + bottomInset}
            onEnableContacts={contacts.handleEnableContacts}
            onTryDemoCall={contacts.handleTryDemoCall}
          />
        </StateOverlay>
      );
    case "favorites-list":
      // A resolvedFavoritesCount of null means no report on the current favourites yet. It differs
      // from 0, so stored favourites don't flash the empty state while the report is pending.
      if (contacts.favoriteItems.length > 0 && contacts.resolvedFavoritesCount !== 0) return null;
      return (
        <StateOverlay top={belowSegments}>
          <FavoritesEmptyState
            description={t`Use the menu to add contacts that you frequently call.`}
            footerBottomPadding={FOOTER_PADDING}
            bottomContentInset={bottomInset}
            onAddFavorite={contacts.openManageFavorites}
          />
        </StateOverlay>
      );
    case "contacts-list":
      if (!contacts.showContactsEmptyState) return null;
      // Rows can still be there when the empty state is forced, so a plain background is drawn
      // over them before the overlay.
      return (
        <>
          {contacts.hasRows ? (
            <View className="absolute inset-x-0 bottom-0 bg-beige-weakest" style={{ top: belowSegments }} />
          ) : null}
          <StateOverlay top={belowSegments} bottom={bottomInset}>
            <ContactsEmptyState />
          </StateOverlay>
        </>
      );
    case "providers-list":
      return contacts.providerStatus === "error" ? (
        <StateOverlay top={belowSegments} bottom={bottomInset}>
          <ServiceProviderErrorState />
        </StateOverlay>
      ) : null;
  }
}
