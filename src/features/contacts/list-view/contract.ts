import type { EditModeEvent, IdEvent, ListViewProps } from "#/src/design-system/list-view";
import type { ContactsSegment } from "#/src/foundation/navigation-memory";
import type { FavoriteItem } from "#/src/services/contacts/favorites-store";

export interface ProviderListItem {
  id: string;
  name: string;
  category: string;
  phoneNumber: string;
  formattedPhoneNumber: string;
  logoUrl?: string;
  logoBackgroundColor?: string;
  openStatus?: "24/7" | "Open" | "Closed";
}

export interface ContactsPromotion {
  variant: "first-call" | "call-failed";
  title: string;
  body: string;
}

export interface FavoritesLayout {
  columns: number;
  maxVisible: number;
  avatarSize: number;
  cardSize: number;
  cardWidth: number;
}

type ContactsListText =
  | "newContact"
  | "addFavorite"
  | "addContactOptions"
  | "moreOptions"
  | "favorites"
  | "edit"
  | "editFavorites"
  | "done"
  | "clearAll"
  | "clearFavoritesTitle"
  | "clearFavoritesMessage"
  | "clearFavoritesConfirm"
  | "cancel"
  | "moveUp"
  | "moveDown"
  | "delete"
  | "contactInfo"
  | "searchNoResultsTitle"
  /** The view fills in "{query}". */
  | "searchNoResultsMessageTemplate"
  | "searchNoResultsTryAgain";

/** The picker passes only `noName`. */
export type ContactsListStrings = { noName: string } & Partial<Record<ContactsListText, string>>;

/** Defaults: `loaded` is true, and `count` is the number of `contacts`. */
export type ContactsLoadedEvent = { count?: number; contacts?: unknown[]; loaded?: boolean } | unknown[];

/** The address book with its search, favourites and the service directory; also the full-screen picker. */
export interface MavuContactsListViewProps extends ListViewProps {
  searchQuery: string;
  favoriteIds: string[];
  favoriteItems?: FavoriteItem[];
  promotion?: ContactsPromotion | null;
  segmentItems: { value: ContactsSegment; label: string }[];
  segmentActiveValue: ContactsSegment;
  segmentHidden: boolean;
  swipeToSwitchEnabled: boolean;
  /** Placeholder rows in place of the contacts that may not be read. */
  permissionSkeletonVisible: boolean;
  providersLoadingVisible?: boolean;
  providersErrorVisible?: boolean;
  providers: ProviderListItem[];
  favoritesLayout?: FavoritesLayout;
  favoritesEditing?: boolean;
  headerTitle: string;
  searchPlaceholder: string;
  strings: ContactsListStrings;

  pickerSubtitle?: string;
  headerActionsHidden?: boolean;
  headerCloseButtonVisible?: boolean;
  headerRightCloseButtonVisible?: boolean;

  onSegmentChange?(event: { value: string }): void;
  onContactPress(event: { id: string; name: string }): void;
  onContactsLoaded?(event: ContactsLoadedEvent): void;
  onSearchFocusChange?(event: { focused: boolean }): void;
  onSearchQueryChange?(event: { query: string }): void;
  onFavoritePress?(event: { phoneNumber: string }): void;
  onFavoriteInfoPress?(event: { contactId: string; phoneNumber: string }): void;
  /** A view that a phone's maker brings may have an edit mode of its own and never call this. */
  onFavoritesEditingChange?(event: EditModeEvent): void;
  onFavoriteDelete?(event: IdEvent): void;
  onFavoritesReorder?(event: { orderedIds: string[] }): void;
  onResolvedFavoritesChange?(event: { count: number; favoriteItemIds: string[] }): void;
  onManageFavorites?(): void;
  /** Called after the user has confirmed it in the view. */
  onClearFavorites?(): void;
  onNewContact?(): void;
  onReferral?(): void;
  onHeaderClose?(): void;
}
