import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Alert } from "#/src/design-system/alert";
import { Text } from "#/src/design-system/text";
import { toast } from "#/src/design-system/toast";
import { FavoriteToastTitle } from "#/src/services/contacts/favorite-toast-title";
import { ActionCard, ActionRow } from "./action-row";
import type { ContactFavoriteItem } from "./phone-number-items";

interface ContactFavoriteButtonsProps {
  phoneNumbers: readonly ContactFavoriteItem[];
  /** The name that the toasts show. */
  favoriteToastName: string;
  onAddFavorite: (item: ContactFavoriteItem) => void;
  /** Removes all numbers of the contact from the favourites. */
  onRemoveFavorite: () => void;
  testID: string;
}

/** Adds one number at a time to the favourites. Once all are added, removes them together. */
export function ContactFavoriteButtons({
  phoneNumbers,
  favoriteToastName: name,
  onAddFavorite,
  onRemoveFavorite,
  testID,
}: ContactFavoriteButtonsProps) {
  const { t } = useLingui();
  const candidates = phoneNumbers.filter(({ isFavorite }) => !isFavorite);
  const add = (item: ContactFavoriteItem) => {
    onAddFavorite(item);
    toast.success(<FavoriteToastTitle action="added" name={name} />);
  };
  const choose = () => {
    const [only, ...others] = candidates;
    if (only && others.length === 0) return add(only);
    Alert.alert(t`Add to Favorites`, undefined, [
      { text: t`Cancel`, style: "cancel" },
      ...candidates.map((item) => ({
        text: [item.label, item.displayNumber].filter(Boolean).join(" "),
        onPress: () => add(item),
      })),
    ]);
  };
  const removeAll = () => {
    onRemoveFavorite();
    toast.success(<FavoriteToastTitle action="removed" name={name} />);
  };

  if (phoneNumbers.length === 0) return null;
  const label = candidates.length > 0 ? t`Add to Favorites` : t`Remove from Favorites`;
  return (
    <ActionCard testID={testID}>
      {candidates.length > 0 ? (
        <ActionRow icon="star" accessibilityHint={label} testID={`${testID}.add`} onPress={choose}>
          {label}
        </ActionRow>
      ) : (
        <ActionRow
          icon="star"
          color="danger"
          accessibilityHint={label}
          testID={`${testID}.remove`}
          onPress={removeAll}
        >
          {label}
        </ActionRow>
      )}
    </ActionCard>
  );
}

interface ManageContactButtonsProps {
  onCreateNewContactPress: () => void;
  onAddToExistingContactPress: () => void;
  testIDPrefix: string;
}

/** For a number that belongs to no contact. */
export function ManageContactButtons({
  onCreateNewContactPress,
  onAddToExistingContactPress,
  testIDPrefix,
}: ManageContactButtonsProps) {
  const { t } = useLingui();
  return (
    <ActionCard testID={`${testIDPrefix}.root`}>
      <ActionRow
        icon="user-circle"
        iconSize={18}
        accessibilityHint={t`Opens a form to create a new contact`}
        testID={`${testIDPrefix}.create-new-contact`}
        onPress={onCreateNewContactPress}
      >
        {t`Create New Contact`}
      </ActionRow>
      <View testID={`${testIDPrefix}.divider`} className="mx-4 h-px bg-border-neutral-weaker" />
      <ActionRow
        icon="plus"
        iconSize={14}
        accessibilityHint={t`Opens a contact picker to choose an existing contact`}
        testID={`${testIDPrefix}.add-to-existing-contact`}
        onPress={onAddToExistingContactPress}
      >
        {t`Add to Existing Contact`}
      </ActionRow>
    </ActionCard>
  );
}

interface BlockContactButtonsProps {
  isBlocked: boolean;
  onBlockContactPress: () => void;
  onUnblockContactPress: () => void;
  testIDPrefix: string;
}

/** Blocking has to be confirmed by the user, unblocking hasn't. */
export function BlockContactButtons({
  isBlocked,
  onBlockContactPress,
  onUnblockContactPress,
  testIDPrefix,
}: BlockContactButtonsProps) {
  const { t } = useLingui();
  const confirmBlock = () =>
    Alert.alert(t`Block Contact`, t`You will not receive calls from blocked contacts.`, [
      { text: t`Cancel`, style: "cancel" },
      { text: t`Block Contact`, style: "destructive", onPress: onBlockContactPress },
    ]);
  return (
    <View testID={`${testIDPrefix}.root`} className="gap-2">
      <ActionCard>
        <ActionRow
          wraps
          icon="block"
          color={isBlocked ? "brand" : "danger"}
          accessibilityHint={
            isBlocked
              ? t`Allows calls from this contact again`
              : t`Opens a confirmation before blocking this contact`
          }
          testID={`${testIDPrefix}.action`}
          onPress={isBlocked ? onUnblockContactPress : confirmBlock}
        >
          {isBlocked ? t`Unblock this caller` : t`Block this caller`}
        </ActionRow>
      </ActionCard>
      <Text variant="footnoteNormal" className="px-4 text-neutral-strong">
        {isBlocked
          ? t`This contact is currently blocked. Unblocking them will allow you to receive their calls`
          : t`You will not receive calls from blocked contacts`}
      </Text>
    </View>
  );
}
