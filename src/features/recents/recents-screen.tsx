/*
 * Draws the recents tab from the state of useRecentsController: a list that stays mounted, with
 * empty, error and promotional views laid over it. Presses, edits and filter changes in the list
 * go back to the controller through callbacks, and the new state comes down again as props.
 * screenState picks the large replacement views, while the filter message, the footer and the
 * snackbar have conditions of their own. The screen itself keeps just the measured height of the
 * footer, which becomes free room at the end of the list.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { UnfilledList } from "#/src/design-system/unfilled-list";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { useLiveTranscribeOverlayBottomInset } from "#/src/features/live-transcribe";
import { useFeatureFlag } from "#/src/foundation/debug";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { ContactsSnackbar } from "./cards/contacts-snackbar";
import { MavuRecentsListAndroidView } from "./list-view";
import type { RecentsListStrings } from "./list-view/contract";
import { RECENTS_FLAGS } from "./rows/labels";
import { useRecentsRowInteractions } from "./rows/use-recents-row-interactions";
import { RecentsEmptyState } from "./states/recents-empty-state";
import { RecentsFewCallsFooter } from "./states/recents-few-calls-footer";
import { RecentsFilterEmptyState } from "./states/recents-filter-empty-state";
import { RecentsNoRecentsState } from "./states/recents-no-recents-state";
import { ROOMY_WINDOW_HEIGHT, useRecentsController } from "./use-recents-controller";

/**
 * Added to the height of the status bar to put the "unavailable" view below the list's header: a
 * status bar of 24 places it at 88.
 */
const LIST_HEADER_HEIGHT = 64;
const EMPTY_STATE_TOP = 118;
/**
 * Used when the window is roomy. The height is divided by the font scale first, so 800 at a scale
 * of 1.25 counts as 640, and below ROOMY_WINDOW_HEIGHT the content moves up to EMPTY_STATE_TOP.
 */
const EMPTY_STATE_WITH_CONTACTS_TOP = 220;
/**
 * Both the value before the footer has been measured and the least room kept for it.
 */
const FEW_CALLS_FOOTER_INSET = 340;
const SNACKBAR_INSET = 68;
const SKELETON_COUNT = 10;

/**
 * Translates the words of the list. The directive lets React Compiler reuse the object until the
 * translation or the selected count changes.
 */
function useListStrings(selectedCount: number): RecentsListStrings {
  "use memo";
  const { t } = useLingui();
  return {
    title: t`Recents`,
    edit: t`Edit`,
    callSettings: t`Call Settings`,
    moreOptions: t`More options`,
    clearAllLabel: t`Clear All`,
    clearAllTitle: t`Delete all recents?`,
    clearAllMessage: t`This will permanently remove your entire call history.`,
    clearAllConfirm: t`Delete`,
    clearAllCancel: t`Cancel`,
    selected: t`Selected`,
    selectedCountLabel: t`${selectedCount} selected`,
    deleteSelected: t`Delete selected`,
    exitEditMode: t`Exit edit mode`,
    selectAll: t`Select All`,
    call: t`Call`,
    details: t`Details`,
    filterAll: t`All`,
    filterMissed: t`Missed`,
    filterSpam: t`Spam`,
  };
}

export function RecentsScreen() {
  const { t } = useLingui();
  const topInset = useStatusBarHeight();
  const { height: windowHeight } = useWindowSize();
  const fontScale = useFontScale();
  const useCallButtonLayout = useFeatureFlag(RECENTS_FLAGS.callButtonLayout);
  const reservedBottomInset = useLiveTranscribeOverlayBottomInset();
  const recents = useRecentsController({ reservedBottomInset });
  const { allRecents, filter, hasContactsPermission, isEditing, screenState } = recents;
  const interactions = useRecentsRowInteractions({
    isEditing,
    useCallButtonLayout,
    handleRowPress: recents.handleRowPress,
    handleCallPress: recents.handleCallPress,
  });
  const strings = useListStrings(recents.selectedIds.length);
  // Measured, since the footer grows with the letters, and the last call must still be scrolled out from under it.
  const [footerHeight, setFooterHeight] = useState(FEW_CALLS_FOOTER_INSET);
  // toggleEditing flips the mode, so it means "leave edit mode" only while isEditing is true. That
  // is why the two go together.
  useBackEnds(isEditing, recents.toggleEditing);

  // In this case the list continues below its few calls with placeholder rows in the shape of
  // contacts.
  const asksForContacts = screenState === "few-calls" && !hasContactsPermission;
  // How much of the list's end is covered. With the contacts permission, a footer measured at 400
  // counts as 400 and one at 280 still as 340. Without it the footer adds nothing, and 68 for the
  // snackbar or 0 remains. reservedBottomInset is added where the list gets the sum.
  const coveredHeight =
    recents.showFewCallsFooter && hasContactsPermission
      ? Math.max(FEW_CALLS_FOOTER_INSET, footerHeight)
      : recents.showContactsSnackbar
        ? SNACKBAR_INSET
        : 0;
  // The filter leaves no rows although there are calls. Without any calls this stays false, and
  // the views chosen by screenState apply instead.
  const isFilterEmpty = filter !== "all" && recents.rows.length === 0 && allRecents.length > 0 && !isEditing;
  const suggested = {
    suggestedContacts: recents.suggestedContacts,
    suggestedContactsLoading: recents.suggestedContactsLoading,
    onCallContact: recents.onCallContact,
    onSeeAllContacts: recents.onSeeAllContacts,
    onTryDemoCall: recents.onTryDemoCall,
  };

  // The list is the first child, so the views after it are drawn on top. It gets allRecents
  // together with the filter, not the filtered rows. The filters stay visible while one is chosen,
  // even outside "full-list", or there would be no way back to "all".
  return (
    <View className="flex-1 overflow-hidden bg-beige-weakest">
      <MavuRecentsListAndroidView
        {...interactions}
        rows={allRecents}
        contactsPermissionGranted={hasContactsPermission}
        isEditing={isEditing}
        selectedIds={recents.selectedIds}
        filter={filter}
        trailingSkeletonCount={screenState === "loading" || asksForContacts ? SKELETON_COUNT : 0}
        trailingSkeletonVariant={asksForContacts ? "contact" : "default"}
        bottomContentInset={reservedBottomInset + coveredHeight}
        statusBarHeightDp={topInset}
        showFilters={screenState === "full-list" || filter !== "all"}
        showEditAction={allRecents.length > 0}
        strings={strings}
        style={StyleSheet.absoluteFill}
        onSelectionChange={({ ids }) => recents.setSelectedIds(ids)}
        onEditModeChange={(wanted) => {
          // The list reports the mode it wants, but the controller can only flip. Without the
          // comparison, a report of the mode already in force would switch it the wrong way.
          if (wanted.isEditing !== isEditing) recents.toggleEditing();
        }}
        onFilterChange={(wanted) => recents.setFilter(wanted.filter)}
        onDeleteSelected={({ ids }) => recents.deleteByIds(ids)}
        onClearAll={recents.clearAll}
        onCallSettingsPress={recents.onCallSettingsPress}
      />
      {screenState === "unavailable" ? (
        <View className="absolute inset-x-0 bottom-0" style={{ top: topInset + LIST_HEADER_HEIGHT }}>
          <UnfilledList
            name="recents-unavailable"
            title={t`Couldn't load your recents`}
            text={t`Please check your connection and try again.`}
            bottomInset={reservedBottomInset}
            action={{ label: t`Try again`, loading: recents.isRetrying, onPress: recents.retry }}
          />
        </View>
      ) : null}
      {isFilterEmpty ? <RecentsFilterEmptyState filter={filter} /> : null}
      {screenState === "empty-no-permission" ? (
        <View className="absolute inset-x-0 bottom-0" style={{ top: EMPTY_STATE_TOP }}>
          <RecentsEmptyState onSeeContacts={recents.onSeeContacts} onTryDemoCall={recents.onTryDemoCall} />
        </View>
      ) : null}
      {screenState === "empty-with-permission" ? (
        <View
          className="absolute inset-x-0 bottom-0"
          style={{
            top:
              windowHeight / fontScale < ROOMY_WINDOW_HEIGHT
                ? EMPTY_STATE_TOP
                : EMPTY_STATE_WITH_CONTACTS_TOP,
          }}
        >
          <RecentsNoRecentsState {...suggested} />
        </View>
      ) : null}
      {recents.showFewCallsFooter && !isFilterEmpty ? (
        <RecentsFewCallsFooter
          {...suggested}
          hasContactsPermission={hasContactsPermission}
          reservedBottomInset={reservedBottomInset}
          onSeeContacts={recents.onSeeContacts}
          onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
        />
      ) : null}
      {recents.showContactsSnackbar ? (
        <ContactsSnackbar onDismiss={recents.dismissContactsSnackbar} onSeeContacts={recents.onSeeContacts} />
      ) : null}
    </View>
  );
}
