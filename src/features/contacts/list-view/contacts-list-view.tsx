/*
 * Renders the phone's contacts, the favourites or a list of providers, whichever segment is
 * active, and also serves as the contact picker. Contacts come from the address book store,
 * favourites are resolved against them, and the deferred search text then filters the list on
 * show. Choices go back to the parent through callbacks: the active segment and the favourites'
 * order are not stored here. Until the address book has been read, skeleton rows take the place of
 * an empty list.
 */
import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useDeferredValue, useEffect, useRef, useState } from "react";
import { View } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import { scheduleOnRN } from "react-native-worklets";
import { ChoiceChips } from "#/src/design-system/choice-chips";
import { LiveRegion } from "#/src/design-system/live-region";
import { SearchBar } from "#/src/design-system/search-bar";
import { SkeletonRows } from "#/src/design-system/skeleton-rows";
import { Text } from "#/src/design-system/text";
import { useSteadyProps } from "#/src/design-system/use-steady-props";
import { WindowedList, type WindowedListHandle } from "#/src/design-system/windowed-list";
import { MavuContactsModule } from "#/src/platform/contacts";
import { useAddressBookStore } from "#/src/platform/contacts/address-book";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard/press-keeps-focus";
import { type ListedContact, listContacts, search, toSearchable } from "#/src/services/contacts/address-list";
import { usePermission } from "#/src/services/permissions";
import { ContactsEmptyState } from "../states";
import type { ContactsPromotion, MavuContactsListViewProps } from "./contract";
import { FavoriteRow, FavoritesGrid, type ResolvedFavorite, resolveFavorites } from "./favorites";
import { LetterIndex, listLetters } from "./letter-index";
import { ContactsHeader, PickerHeader } from "./list-header";
import { ContactRow, ProviderRow, useProviderLines, useRowHeight } from "./list-rows";

const SKELETON_COUNT = 10;
/** Only longer lists get the alphabet at their edge. */
const LONG_LIST = 20;
const SWIPE_DISTANCE = 60;

/**
 * One shared array, so that without permission the reference stays the same and the reporting
 * effect, which depends on it, doesn't run on each render.
 */
const NOBODY: ListedContact[] = [];

/** The phone's contacts by name, and whether they have been read yet. */
function useContacts(): { contacts: ListedContact[]; isRead: boolean } {
  const { isAllowed: isReadable } = usePermission("contacts");
  const contacts = listContacts(useAddressBookStore((book) => book.contacts));
  // Never goes back to false. Until permission is given it isn't set, so the skeleton remains and
  // no count is reported.
  const [isRead, setIsRead] = useState(false);
  useEffect(() => {
    if (!isReadable) return;
    // Asks for no contact at all, just to wait: the answer comes once all contacts are read.
    const reading = MavuContactsModule.getMinimalContactsByIds([]);
    // A failed reading also counts as read; otherwise the skeleton could stay for good.
    reading.catch(() => {}).then(() => setIsRead(true));
  }, [isReadable]);
  return { contacts: isReadable ? contacts : NOBODY, isRead };
}

/** Tells the screen how many contacts there are, and how many favourites still belong to one. */
function useReports(
  { favoriteItems = [], onContactsLoaded, onResolvedFavoritesChange }: MavuContactsListViewProps,
  { contacts, isRead }: ReturnType<typeof useContacts>,
  favorites: readonly ResolvedFavorite[],
): void {
  // Effects run in the order they are written, so the ref has the newest callbacks before the
  // effects below use it. The callbacks can then change on each render without causing another
  // report.
  const report = useRef({ onContactsLoaded, onResolvedFavoritesChange });
  useEffect(() => {
    report.current = { onContactsLoaded, onResolvedFavoritesChange };
  });
  useEffect(() => {
    if (isRead) report.current.onContactsLoaded?.({ count: contacts.length, loaded: true });
  }, [contacts, isRead]);
  // A string compares by content, while the array, or its default, can be new on each render. This
  // relies on ids without line breaks.
  const given = favoriteItems.map(({ id }) => id).join("\n");
  const { length: count } = favorites;
  useEffect(() => {
    // Splitting an empty string gives one empty id, not none.
    const favoriteItemIds = given ? given.split("\n") : [];
    // count can be lower than the number of ids: if one of three favourites has lost its contact,
    // it is 2, and all three ids are sent along.
    if (isRead) report.current.onResolvedFavoritesChange?.({ count, favoriteItemIds });
  }, [given, count, isRead]);
}

const PromotionCard = ({ promotion }: { promotion: ContactsPromotion }) => (
  <View className="mx-5 mb-3 gap-1 rounded-3xl bg-brand-weakest-enabled p-4">
    <Text variant="ppmoriBody2High" className="text-brand-strongest">
      {promotion.title}
    </Text>
    <Text variant="footnoteNormal" className="text-neutral-stronger">
      {promotion.body}
    </Text>
  </View>
);

function NoResults({ query, strings }: Pick<MavuContactsListViewProps, "strings"> & { query: string }) {
  const { t } = useLingui();
  // The function puts the query in as typed. With a plain string, a query of $& would be read as a
  // pattern and put {query} back.
  const message = strings.searchNoResultsMessageTemplate?.replace("{query}", () => query);
  return (
    <LiveRegion className="items-center gap-1 px-8 pt-16">
      <Text variant="ppmoriSubheadingHigh" className="text-center text-neutral-strongest">
        {strings.searchNoResultsTitle ?? t`No Results`}
      </Text>
      <Text className="text-center text-neutral-strong">
        {[message, strings.searchNoResultsTryAgain].filter(Boolean).join(" ")}
      </Text>
    </LiveRegion>
  );
}

interface ListProps {
  view: MavuContactsListViewProps;
  query: string;
  rowHeight: number;
}

function ContactsList({
  view,
  query,
  rowHeight,
  contacts,
  favorites,
}: ListProps & { contacts: readonly ListedContact[]; favorites: readonly ResolvedFavorite[] }) {
  const { strings, promotion, favoritesLayout, bottomContentInset, onContactPress } = view;
  const list = useRef<WindowedListHandle>(null);
  const found = search(contacts, query);
  // Checked before the empty state, so a search in an empty address book says that nothing was
  // found.
  if (query && found.length === 0) return <NoResults query={query} strings={strings} />;
  // Only in the picker: the contacts tab itself shows this state over the list.
  if (contacts.length === 0 && view.headerActionsHidden) return <ContactsEmptyState />;
  const letters = listLetters(contacts);
  // The alphabet is built from all contacts, so its positions fit the list while no search narrows
  // it. It needs more than 20 contacts: 21 show it, 20 don't. During a search, the promotion and
  // the favourites grid make way for the results.
  return (
    <View className="flex-1">
      <WindowedList
        ref={list}
        // A new search starts at the top of the list.
        key={query}
        testID="contacts-list"
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        items={found}
        itemHeight={rowHeight}
        keyOf={({ id }) => id}
        renderItem={(contact) => (
          <ContactRow contact={contact} noName={strings.noName} onPress={onContactPress} />
        )}
        header={
          query ? null : (
            <>
              {promotion ? <PromotionCard promotion={promotion} /> : null}
              {favoritesLayout && favorites.length > 0 ? (
                <FavoritesGrid {...view} favorites={favorites} layout={favoritesLayout} />
              ) : null}
            </>
          )
        }
        contentContainerStyle={{ paddingBottom: bottomContentInset }}
      />
      {!query && contacts.length > LONG_LIST ? (
        <LetterIndex
          letters={letters}
          bottomInset={bottomContentInset}
          onChoose={(index) => list.current?.scrollToIndex(index)}
        />
      ) : null}
    </View>
  );
}

function FavoritesList({
  view,
  query,
  rowHeight,
  favorites,
}: ListProps & { favorites: readonly ResolvedFavorite[] }) {
  const { strings, favoritesEditing = false, bottomContentInset, onFavoritesReorder } = view;
  // While editing, the search text is ignored, because moves work on positions in the full list.
  const found = favoritesEditing ? favorites : search(favorites, query);
  if (query && favorites.length > 0 && found.length === 0)
    return <NoResults query={query} strings={strings} />;
  // Takes the id out and puts it back one place on. With a, b, c, moving b by 1 leaves a, c and
  // inserts at 2: a, c, b. By -1 it inserts at 0: b, a, c. The first one must not be moved up, as
  // splice counts a negative index from the end. The new order is just reported, not stored here.
  const move = (id: string, by: 1 | -1) => {
    const orderedIds = favorites.map((favorite) => favorite.id);
    const from = orderedIds.indexOf(id);
    orderedIds.splice(from, 1);
    orderedIds.splice(from + by, 0, id);
    onFavoritesReorder?.({ orderedIds });
  };
  // isFirst and isLast refer to the full list, so the top hit of a search isn't taken for the
  // first favourite.
  return (
    <WindowedList
      testID="favorites-list"
      keyboardShouldPersistTaps="handled"
      items={found}
      itemHeight={rowHeight}
      keyOf={({ id }) => id}
      renderItem={(favorite) => (
        <FavoriteRow
          {...view}
          favorite={favorite}
          isEditing={favoritesEditing}
          isFirst={favorite === favorites[0]}
          isLast={favorite === favorites.at(-1)}
          onMove={move}
        />
      )}
      contentContainerStyle={{ paddingBottom: bottomContentInset }}
    />
  );
}

function ProvidersList({ view, query }: Omit<ListProps, "rowHeight">) {
  // Provider rows have lines of their own, so their height is worked out here and not taken from
  // the other lists.
  const rowHeight = useRowHeight(useProviderLines());
  const { strings, providers, bottomContentInset, onContactPress } = view;
  const found = search(
    providers.map((provider) => ({
      ...provider,
      ...toSearchable([provider.name, provider.category], [provider.phoneNumber]),
    })),
    query,
  );
  if (query && providers.length > 0 && found.length === 0)
    return <NoResults query={query} strings={strings} />;
  return (
    <WindowedList
      key={query}
      testID="providers-list"
      keyboardShouldPersistTaps="handled"
      items={found}
      itemHeight={rowHeight}
      keyOf={({ id }) => id}
      renderItem={(provider) => <ProviderRow provider={provider} onPress={onContactPress} />}
      contentContainerStyle={{ paddingBottom: bottomContentInset }}
    />
  );
}

/** A swipe to the side switches to the next segment. */
function SwipeArea({ view, children }: { view: MavuContactsListViewProps; children: ReactNode }) {
  const { segmentItems, segmentActiveValue, swipeToSwitchEnabled, onSegmentChange } = view;
  const turn = (by: number) => {
    // Past either end there is no item, so a swipe beyond the first or last segment does nothing.
    const next = segmentItems[segmentItems.findIndex(({ value }) => value === segmentActiveValue) + by];
    if (next) onSegmentChange?.({ value: next.value });
  };
  // Moving 24 sideways starts the swipe, but 16 up or down before that cancels it, which leaves
  // scrolling to the list.
  const swipe = Gesture.Pan()
    .enabled(swipeToSwitchEnabled)
    .activeOffsetX([-24, 24])
    .failOffsetY([-16, 16])
    .onEnd(({ translationX }) => {
      // A move of -80 goes to the next segment, 80 to the previous, and exactly 60 nowhere. The
      // handler can run on the UI thread, so the call to turn, which is ordinary JavaScript, is
      // sent over to the React Native thread.
      if (Math.abs(translationX) > SWIPE_DISTANCE) scheduleOnRN(turn, translationX < 0 ? 1 : -1);
    });
  // collapsable={false} keeps Android from flattening away the view that the gesture is attached
  // to; touchAction lets the browser go on scrolling vertically.
  return (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      <View collapsable={false} className="min-h-0 flex-1">
        {children}
      </View>
    </GestureDetector>
  );
}

export function ContactsListView(props: MavuContactsListViewProps) {
  const { t } = useLingui();
  const view = useSteadyProps(props);
  const { strings, segmentItems, segmentActiveValue, permissionSkeletonVisible } = view;
  // The picker doesn't keep the search text, so it is kept here.
  const [ownQuery, setOwnQuery] = useState("");
  // A parent that listens for changes also owns the text, and has to pass the new value back for
  // it to show.
  const text = view.onSearchQueryChange ? view.searchQuery : ownQuery;
  // The search bar follows the text at once, while the lists may render a moment later, which
  // keeps typing smooth in a long address book.
  const query = useDeferredValue(text.trim());
  const rowHeight = useRowHeight();
  const book = useContacts();
  const { contacts } = book;
  const favorites = resolveFavorites(view.favoriteItems ?? [], contacts);
  useReports(view, book, favorites);

  const list = { view, query, rowHeight };
  // Functions, so that just the active segment's list is created.
  const lists = {
    contacts: () => <ContactsList {...list} contacts={contacts} favorites={favorites} />,
    favorites: () => <FavoritesList {...list} favorites={favorites} />,
    providers: () => <ProvidersList {...list} />,
  };
  // Favourites count too, as they are resolved against the contacts.
  const showsContacts = segmentActiveValue !== "providers";
  const isReading = showsContacts && !book.isRead && contacts.length === 0;
  // Also true for favourites that have been read and are empty; as soon as text is typed, the list
  // takes over from the skeleton.
  const isStill =
    permissionSkeletonVisible ||
    (segmentActiveValue === "favorites" && !isReading && favorites.length === 0 && !text);
  const isWaiting = isStill || isReading || view.providersLoadingVisible;

  return (
    <View
      {...PRESS_KEEPS_FOCUS}
      className="bg-beige-weakest"
      style={[{ paddingTop: view.statusBarHeightDp }, view.style]}
    >
      {view.headerActionsHidden ? (
        <PickerHeader {...view} />
      ) : (
        <ContactsHeader {...view} hasFavorites={favorites.length > 0} />
      )}
      {view.favoritesEditing ? null : (
        <View className="px-5 pb-3">
          <SearchBar
            value={text}
            onChangeText={(next) => {
              setOwnQuery(next);
              view.onSearchQueryChange?.({ query: next });
            }}
            onFocusChange={(focused) => view.onSearchFocusChange?.({ focused })}
            placeholder={view.searchPlaceholder}
            accessibilityLabel={view.searchPlaceholder}
            clearAccessibilityLabel={t`Clear search`}
            cancelLabel={strings.cancel ?? t`Cancel`}
            className="bg-neutral-weak"
          />
        </View>
      )}
      {segmentItems.length > 0 && !view.segmentHidden && !view.favoritesEditing ? (
        <ChoiceChips
          options={segmentItems}
          value={segmentActiveValue}
          onChange={(value) => view.onSegmentChange?.({ value })}
        />
      ) : null}
      <SwipeArea view={view}>
        {isWaiting ? (
          <View className="flex-1 overflow-hidden">
            <SkeletonRows count={SKELETON_COUNT} rowHeight={rowHeight} isStill={isStill} />
          </View>
        ) : (
          lists[segmentActiveValue]()
        )}
      </SwipeArea>
    </View>
  );
}
