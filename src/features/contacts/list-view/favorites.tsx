/*
 * Joins the saved favourites to the address book and draws them as tiles or as rows.
 * `resolveFavorites` gives a favourite the name, picture and search text of its contact, and both
 * components take its result. Neither component keeps state: presses go out through callbacks with
 * a phone number, a contact's id or the favourite's id, and a deletion or a move shows only when
 * new props arrive. One contact may own several favourites, so `id` tells favourites apart while
 * `contactId` only leads to the contact.
 */
import { View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import { useWindowSize } from "#/src/platform/window";
import type { ListedContact } from "#/src/services/contacts/address-list";
import { type Searchable, toSearchable } from "#/src/services/contacts/address-list";
import { type FavoriteItem, kindOfNumber } from "#/src/services/contacts/favorite-item";
import type { FavoritesLayout, MavuContactsListViewProps } from "./contract";
import { ListRow, useHasRoomyRows } from "./list-rows";

export interface ResolvedFavorite extends FavoriteItem, Searchable {
  name: string;
  /** The kind of number or the number itself, if the contact has several favourites. */
  difference?: string;
  pictureUri?: string;
}

/**
 * Tells apart the favourites of one contact. A contact with a single favourite gets undefined, as
 * its name is enough. A kind that no sibling shares is used alone. Otherwise the last four digits
 * go on a second line: two numbers of the kind "mobile", one ending in 4567, give "mobile" above
 * "…4567". Without a kind only the digits remain.
 */
function differenceOf(item: FavoriteItem, items: readonly FavoriteItem[]): string | undefined {
  // Compares by identity, so `item` must be an element of `items` itself; a copy would count as
  // its own sibling.
  const others = items.filter((other) => other !== item && other.contactId === item.contactId);
  if (others.length === 0) return undefined;
  const kind = kindOfNumber(item);
  if (kind && others.every((other) => kindOfNumber(other) !== kind)) return kind;
  return [kind, `…${item.phoneNumber.slice(-4)}`].filter(Boolean).join("\n");
}

/** The favourites whose contacts are still in the address book, in the user's order. */
export function resolveFavorites(
  items: readonly FavoriteItem[],
  contacts: readonly ListedContact[],
): ResolvedFavorite[] {
  // Indexed once, so that each favourite finds its contact without another walk through the
  // address book.
  const byId = new Map(contacts.map((contact) => [contact.id, contact]));
  return items.flatMap((item) => {
    const contact = byId.get(item.contactId);
    // An empty array makes `flatMap` drop the favourite from the result; the saved `items` stay
    // untouched.
    if (!contact) return [];
    // `||` and not `??`, since an empty name must also fall back to the number.
    const name = contact.displayName || formatForDisplay(item.phoneNumber);
    // The item is spread first, so the fields after it win over saved ones of the same name.
    // `differenceOf` gets the full `items`, which is safe to do before filtering because a
    // contact's favourites are kept or dropped together.
    return {
      ...item,
      name,
      difference: differenceOf(item, items),
      pictureUri: contact.thumbnailUri ?? contact.imageUri,
      ...toSearchable([name], [item.phoneNumber]),
    };
  });
}

/**
 * The padding on each side of the grid. The width of the tiles is worked out from it, so both uses
 * must stay the same or the last tile of a line would wrap.
 */
const SIDE = 20;

type GridProps = Pick<MavuContactsListViewProps, "strings" | "onFavoritePress" | "onManageFavorites"> & {
  favorites: readonly ResolvedFavorite[];
  /**
   * `columns` is an upper limit, and `maxVisible` counts favourites without the add tile.
   */
  layout: FavoritesLayout;
};

/** The favourites above the list of contacts. A press on one starts a call. */
export function FavoritesGrid({ favorites, layout, strings, onFavoritePress, onManageFavorites }: GridProps) {
  const { columns, maxVisible, avatarSize, cardSize, cardWidth } = layout;
  const room = useWindowSize().width - 2 * SIDE;
  // Takes fewer columns when the window is too narrow for cards of `cardWidth`. With a width of
  // 360, `cardWidth` 100 and 4 columns, the room is 320, so 3 tiles fit.
  const fitting = Math.min(columns, Math.floor(room / cardWidth));
  // The fitting tiles share the whole room, 320 / 3 or about 106.7 each in that example, so no gap
  // is left at the right.
  const tile = { width: room / fitting };
  const card = { width: cardSize, height: cardSize };
  // The add tile comes after the favourites and outside the `maxVisible` cut, so it is there with
  // no favourites and with too many. `difference` is read out in place of `label` when there is
  // one.
  return (
    <View className="gap-3 pt-2 pb-3">
      <Text variant="footnoteHigh" accessibilityRole="header" className="px-5 text-neutral-strong">
        {strings.favorites}
      </Text>
      <View className="flex-row flex-wrap gap-y-3" style={{ paddingHorizontal: SIDE }}>
        {favorites.slice(0, maxVisible).map(({ id, name, difference, label, phoneNumber, pictureUri }) => (
          <Pressable
            key={id}
            role="button"
            testID={`favorite-${id}`}
            accessibilityLabel={[name, difference ?? label].filter(Boolean).join(", ")}
            onPress={() => onFavoritePress?.({ phoneNumber })}
            className="items-center gap-1 active:opacity-60"
            style={tile}
          >
            <View className="items-center justify-center rounded-2xl bg-beige-weaker" style={card}>
              <Avatar src={pictureUri} name={name} style={{ width: avatarSize, height: avatarSize }} />
            </View>
            <Text
              variant="caption1Normal"
              maxFontSize={18}
              numberOfLines={2}
              className="max-w-full px-0.5 text-center text-neutral-strongest"
            >
              {name}
            </Text>
            {difference ? (
              <Text
                variant="caption1Normal"
                maxFontSize={18}
                numberOfLines={2}
                className="max-w-full px-0.5 text-center text-neutral-strong"
              >
                {difference}
              </Text>
            ) : null}
          </Pressable>
        ))}
        <Pressable
          role="button"
          accessibilityLabel={strings.addFavorite}
          onPress={onManageFavorites}
          className="items-center active:opacity-60"
          style={tile}
        >
          <View
            className="items-center justify-center rounded-2xl border border-neutral-weak border-dashed"
            style={card}
          >
            <MavuIcon name="plus" size={20} className="text-icon-brand-strong" />
          </View>
        </Pressable>
      </View>
    </View>
  );
}

type FavoriteRowProps = Pick<
  MavuContactsListViewProps,
  "strings" | "onFavoritePress" | "onFavoriteInfoPress" | "onFavoriteDelete"
> & {
  favorite: ResolvedFavorite;
  isEditing: boolean;
  isFirst: boolean;
  isLast: boolean;
  /**
   * Moves the favourite by one place, -1 up and 1 down. The row only asks; the order belongs to
   * the parent.
   */
  onMove: (id: string, by: 1 | -1) => void;
};

export function FavoriteRow({
  favorite,
  isEditing,
  isFirst,
  isLast,
  strings,
  onFavoritePress,
  onFavoriteInfoPress,
  onFavoriteDelete,
  onMove,
}: FavoriteRowProps) {
  const { id, contactId, phoneNumber, name, pictureUri } = favorite;
  // Called before the early return below, because hooks must run in the same order in both modes.
  const isRoomy = useHasRoomyRows();
  // Shared by both modes, so a row keeps its texts and picture when editing starts. The kind of
  // number is left out when large letters leave no room for it.
  const look = {
    title: name,
    subtitle: [isRoomy && kindOfNumber(favorite), formatForDisplay(phoneNumber)].filter(Boolean).join(" · "),
    avatar: <Avatar src={pictureUri} name={name} />,
  };
  // Adds the name to the action, so that a screen reader can tell the same button in different
  // rows apart.
  const button = (action: string | undefined) => ({
    variant: "grey" as const,
    accessibilityLabel: `${action}, ${name}`,
  });
  if (!isEditing)
    return (
      <ListRow
        {...look}
        testID={`favorite-row-${id}`}
        onPress={() => onFavoritePress?.({ phoneNumber })}
        trailing={
          <IconButton
            {...button(strings.contactInfo)}
            onPress={() => onFavoriteInfoPress?.({ contactId, phoneNumber })}
          >
            <MavuIcon name="toast-info" size={22} className="text-icon-neutral-weak" />
          </IconButton>
        }
      />
    );
  // No `onPress` is passed here, which makes `ListRow` disable its pressable part: a tap while
  // editing can't start a call. The first row can't move up and the last can't move down, so
  // `onMove` isn't asked to leave the list.
  return (
    <ListRow
      {...look}
      leading={
        <View className="pl-2">
          <IconButton {...button(strings.delete)} onPress={() => onFavoriteDelete?.({ id })}>
            <View className="size-6 items-center justify-center rounded-full bg-danger-strong-enabled">
              <MavuIcon name="minus" size={16} className="text-ondanger-strong" />
            </View>
          </IconButton>
        </View>
      }
      trailing={
        <>
          <IconButton {...button(strings.moveUp)} disabled={isFirst} onPress={() => onMove(id, -1)}>
            <MavuIcon name="chevron-up" size={22} className="text-icon-neutral-strong" />
          </IconButton>
          <IconButton {...button(strings.moveDown)} disabled={isLast} onPress={() => onMove(id, 1)}>
            <MavuIcon name="chevron-down" size={22} className="text-icon-neutral-strong" />
          </IconButton>
        </>
      }
    />
  );
}
