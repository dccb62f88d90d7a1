/*
 * Draws a rounded card with one row per phone number, or a short notice when there are none. Each
 * row is a pressable that copies its number, wrapped in a menu for the long press, with a call
 * button laid over its right edge. The rows pass rawNumber to the handlers but show displayNumber,
 * so what is copied or dialled can differ in form from what is read. Apart from the open menu,
 * which each row keeps for itself, the content comes in through items.
 */
import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useState } from "react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { Icon, MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { PhoneNumberItem } from "./phone-number-items";

export const PHONE_NUMBERS_TITLE = "Phone Numbers";

/** In letters of this size, a number fits into the narrowest window. */
const NUMBER_MAX_FONT_SIZE = 22;
/**
 * Caps labels and badges below the number's limit of 22, so the number can still stand out when
 * the system's text size is large.
 */
const LABEL_MAX_FONT_SIZE = 18;
const COPY_MENU_OFFSET = { x: 24, y: -16 };

interface ContactPhoneNumbersProps {
  items: readonly PhoneNumberItem[];
  /**
   * Gets the number in E.164 form where it has one, not the formatted text.
   */
  onCallPress: (rawNumber: string) => void;
  onCopyPress: (rawNumber: string) => void;
  testID?: string;
}

function ContactPhoneNumberBadge({ itemId, variant }: { itemId: string; variant: "primary" | "recent" }) {
  const { t } = useLingui();
  return (
    <View
      testID={`contact-phone-number-badge-${itemId}-${variant}`}
      className="rounded-full bg-brand-weakest-enabled px-2 py-0.5"
    >
      <Text variant="ppmoriCaptionHigh" maxFontSize={LABEL_MAX_FONT_SIZE} className="text-brand-strongest">
        {variant === "primary" ? t`Primary` : t`Recent`}
      </Text>
    </View>
  );
}

function ContactPhoneCallButton({ item, onPress }: { item: PhoneNumberItem; onPress: () => void }) {
  const { t } = useLingui();
  // A plain variable gives the message a named placeholder, Call {number}. With the property
  // written inline, Lingui would number it instead, and existing translations would no longer
  // match.
  const number = item.displayNumber;
  return (
    <IconButton
      variant="green"
      hitSlop={4}
      aria-label={t`Call`}
      accessibilityHint={t`Call ${number}`}
      testID={`contact-phone-number-call-${item.id}`}
      onPress={onPress}
    >
      <Icon name="phone-filled" />
    </IconButton>
  );
}

/** A long press opens a menu with the action that a tap does at once: copying the number. */
function ContactPhoneCopyMenu({
  onCopyPress,
  children,
}: {
  onCopyPress: () => void;
  /**
   * Hands the opener to the child instead of wrapping it in another pressable, so that the tap and
   * the long press sit on the same element and don't compete for the touch.
   */
  children: (menu: { onLongPress: () => void }) => ReactNode;
}) {
  const { t } = useLingui();
  const [expanded, setExpanded] = useState(false);
  const copy = () => {
    onCopyPress();
    setExpanded(false);
  };
  return (
    <DropdownMenu
      expanded={expanded}
      onDismissRequest={() => setExpanded(false)}
      offset={COPY_MENU_OFFSET}
      items={[{ text: t`Copy Phone Number`, icon: "content-copy", onPress: copy }]}
    >
      {children({ onLongPress: () => setExpanded(true) })}
    </DropdownMenu>
  );
}

function ContactPhoneNumberRow({
  item,
  isFirst,
  isLast,
  shouldShowRecentBadge,
  onCallPress,
  onCopyPress,
}: Omit<ContactPhoneNumbersProps, "items"> & {
  item: PhoneNumberItem;
  isFirst: boolean;
  isLast: boolean;
  /**
   * True where the list has several numbers. With a single one, the badge would set it apart from
   * nothing.
   */
  shouldShowRecentBadge: boolean;
}) {
  const { t } = useLingui();
  const { id, rawNumber, displayNumber, locationLabel } = item;
  // Shared by the tap and the menu's entry, so both copy the same value.
  const copy = () => onCopyPress(rawNumber);
  // The call button lies beside the pressable in the tree, not inside it, so calling doesn't also
  // copy. Its container spans the row's height with box-none, which lets touches next to the
  // button through to the row, and the row's pr-19 keeps long numbers from running under it. Since
  // accessibilityLabel already speaks the number, the texts inside are hidden from screen readers.
  return (
    <View>
      <ContactPhoneCopyMenu onCopyPress={copy}>
        {({ onLongPress }) => (
          <Pressable
            role="button"
            accessibilityLabel={displayNumber}
            accessibilityHint={t`Copies this phone number.`}
            testID={`contact-phone-number-row-${id}`}
            onPress={copy}
            onLongPress={onLongPress}
            className={cn(
              "min-h-16 justify-center py-3 pr-19 pl-4 active:bg-neutral-weaker",
              isFirst && "pt-4",
              isLast && "pb-4",
            )}
          >
            <View aria-hidden testID={`contact-phone-number-copy-${id}`} className="gap-1">
              <View
                testID={`contact-phone-number-heading-${id}`}
                className="flex-row flex-wrap items-center gap-x-2 gap-y-1"
              >
                <View
                  testID={`contact-phone-number-value-${id}`}
                  className="max-w-full flex-row items-center gap-1"
                >
                  <Text
                    variant="headlineNormal"
                    maxFontSize={NUMBER_MAX_FONT_SIZE}
                    numberOfLines={1}
                    adjustsFontSizeToFit
                    selectable={false}
                    className="text-neutral-strongest"
                  >
                    {displayNumber}
                  </Text>
                  {item.isFavorite ? (
                    <MavuIcon
                      name="star-filled"
                      size={16}
                      allowFontScaling={false}
                      testID={`contact-phone-number-favorite-${id}`}
                      className="text-icon-brand-strong"
                    />
                  ) : null}
                </View>
                {item.isPrimary ? <ContactPhoneNumberBadge itemId={id} variant="primary" /> : null}
                {shouldShowRecentBadge && item.isRecent ? (
                  <ContactPhoneNumberBadge itemId={id} variant="recent" />
                ) : null}
              </View>
              {locationLabel ? (
                <Text
                  variant="footnoteNormal"
                  maxFontSize={LABEL_MAX_FONT_SIZE}
                  numberOfLines={2}
                  className="text-neutral-strong"
                >
                  {locationLabel}
                </Text>
              ) : null}
            </View>
          </Pressable>
        )}
      </ContactPhoneCopyMenu>
      <View pointerEvents="box-none" className="absolute inset-y-0 right-4 justify-center">
        <ContactPhoneCallButton item={item} onPress={() => onCallPress(rawNumber)} />
      </View>
    </View>
  );
}

/** The numbers of a contact or a company: a tap copies, the button calls. */
export function ContactPhoneNumbers({ items, testID, ...handlers }: ContactPhoneNumbersProps) {
  // The rest of the props, onCallPress and onCopyPress, goes to each row unchanged; testID is
  // taken out for the card itself.
  const { t } = useLingui();
  if (items.length === 0)
    return (
      <View testID={testID} className="rounded-3xl bg-neutral-strong p-4">
        <Text variant="footnoteNormal" className="text-neutral-strong">{t`No phone numbers`}</Text>
      </View>
    );
  // A divider stands above each row but the first and carries the id of the row before it, so
  // three numbers give two dividers. The keys need item.id to be unique in the list.
  // overflow-hidden clips a pressed row's colour to the round corners.
  return (
    <View testID={testID} className="overflow-hidden rounded-3xl bg-neutral-strong">
      {items.map((item, index) => (
        <View key={item.id}>
          {index > 0 ? (
            <View
              testID={`contact-phone-number-divider-${items[index - 1]?.id}`}
              className="mx-4 h-px bg-border-neutral-weaker"
            />
          ) : null}
          <ContactPhoneNumberRow
            {...handlers}
            item={item}
            isFirst={index === 0}
            isLast={index === items.length - 1}
            shouldShowRecentBadge={items.length > 1}
          />
        </View>
      ))}
    </View>
  );
}
