/*
 * Shows the contact picker by giving the contacts list a reduced set of features, without
 * favourites, segments, providers or header actions. The controller hook supplies the texts, the
 * permission state and the handlers for choosing a contact and for closing. While the permission
 * is blocked or denied, the list shows its skeleton and an overlay on top of it offers to enable
 * access.
 */
import { useLingui } from "@lingui/react/macro";
import { StyleSheet, View } from "react-native";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { MavuContactsListView } from "../list-view";
import { PermissionEmptyState, StateOverlay } from "../states";
import { useContactsModalController } from "./use-contacts-modal-controller";

/**
 * Added to the status bar's height to place the overlay: with a status bar of 24, it starts at 132
 * and leaves the header above it uncovered.
 */
const SEARCH_END = 108;

/** The picker: lets the user choose one of the phone's contacts. */
export function ContactsModalScreen() {
  const { t } = useLingui();
  const topInset = useStatusBarHeight();
  const picker = useContactsModalController();
  const { contactsPermission, closeButtonPlacement } = picker;
  const { isBlocked, isDenied } = contactsPermission;
  // A blocked permission leads to the system settings and a denied one to a new request, but both
  // hide the list.
  const isHidden = isBlocked || isDenied;
  // The hook `useKeyboardHeight` is called within this JSX, so it must stay in the part that is
  // rendered without a condition.
  return (
    <View className="flex-1 bg-beige-weakest">
      <MavuContactsListView
        searchQuery={picker.searchQuery}
        favoriteIds={[]}
        segmentItems={[]}
        segmentActiveValue="contacts"
        segmentHidden
        swipeToSwitchEnabled={false}
        permissionSkeletonVisible={isHidden}
        providers={[]}
        headerTitle={picker.title}
        pickerSubtitle={picker.subtitle}
        headerActionsHidden
        headerCloseButtonVisible={closeButtonPlacement !== "right"}
        headerRightCloseButtonVisible={closeButtonPlacement === "right"}
        searchPlaceholder={t`Search`}
        statusBarHeightDp={topInset}
        bottomContentInset={useKeyboardHeight()}
        strings={{ noName: t`No Name` }}
        style={StyleSheet.absoluteFill}
        onContactPress={(contact) => void picker.handleContactPress(contact)}
        onContactsLoaded={() => {}}
        onHeaderClose={picker.close}
      />
      {isHidden ? (
        <StateOverlay top={topInset + SEARCH_END}>
          <PermissionEmptyState
            onEnableContacts={() =>
              void (isBlocked ? contactsPermission.openSettings() : contactsPermission.request())
            }
          />
        </StateOverlay>
      ) : null}
    </View>
  );
}
