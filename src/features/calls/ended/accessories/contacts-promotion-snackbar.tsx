import { useLingui } from "@lingui/react/macro";
import { Snackbar } from "#/src/design-system/snackbar";
import { useCallEndedContext } from "../call-ended-context";

export function ContactsPromotionSnackbar() {
  const { t } = useLingui();
  const { displayName, isFavorite, isSavedContact, onAddContactPress, onAddFavoritePress } =
    useCallEndedContext().accessoryContext.contactsPromotion;
  if (!displayName || isFavorite) return null;
  return (
    // With large texts, a narrow screen has no room for a phone number beside the button.
    <Snackbar className="flex-wrap">
      <Snackbar.Label numberOfLines={2} className="basis-auto">
        {displayName}
      </Snackbar.Label>
      <Snackbar.Action
        testID="call-ended-accessory::contacts-promotion-cta"
        iconClassName="text-onbrand-strongest"
        icon={isSavedContact ? "star-filled" : "add-contact"}
        onPress={isSavedContact ? onAddFavoritePress : onAddContactPress}
      >
        {isSavedContact ? t`Add to favorites` : t`Add to contacts`}
      </Snackbar.Action>
    </Snackbar>
  );
}
