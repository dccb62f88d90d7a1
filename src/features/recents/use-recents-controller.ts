import { useRouter } from "expo-router";
import { useState } from "react";
import { isPressInDoubt, READ_MS } from "#/src/design-system/stray-presses";
import { CallKind, startCall } from "#/src/features/calls";
import { useDetailsNavigator } from "#/src/features/contacts";
import { getDemoCallNumber } from "#/src/foundation/environment";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { usePermission } from "#/src/services/permissions";
import { countFittingSuggestions } from "./footer-fit";
import type { RecentsFilter } from "./list-view/contract";
import { RECENTS_FILTERS } from "./list-view/filters";
import { shownContactsActions } from "./shown-contacts-store";
import { useSuggestedContacts } from "./suggestions/use-suggested-contacts";
import { useVisibleRecents } from "./use-visible-recents";

type RecentsScreenState =
  "loading" | "unavailable" | "empty-with-permission" | "empty-no-permission" | "few-calls" | "full-list";

const FEW_CALLS = 3;
/** In a lower window, suggestions get less room around them. */
export const ROOMY_WINDOW_HEIGHT = 750;
const DEFAULT_SUGGESTIONS = 3;
const REDUCED_SUGGESTIONS = 2;

function getScreenState(isLoading: boolean, rowCount: number, mayReadContacts: boolean): RecentsScreenState {
  if (isLoading) return "loading";
  if (rowCount === 0) return mayReadContacts ? "empty-with-permission" : "empty-no-permission";
  return rowCount <= FEW_CALLS ? "few-calls" : "full-list";
}

const NOTHING_SELECTED: string[] = [];

function useListMode() {
  const [mode, setMode] = useState({
    isEditing: false,
    selectedIds: NOTHING_SELECTED,
    filter: "all" as RecentsFilter,
  });
  const change = (changes: Partial<typeof mode>) => setMode((current) => ({ ...current, ...changes }));
  return {
    ...mode,
    /** Edit mode starts with all calls, without a filter. */
    toggleEditing: () =>
      setMode(({ isEditing, filter }) => ({
        isEditing: !isEditing,
        selectedIds: NOTHING_SELECTED,
        filter: isEditing ? filter : "all",
      })),
    stopEditing: () => change({ isEditing: false, selectedIds: NOTHING_SELECTED }),
    setSelectedIds: (selectedIds: string[]) => change({ selectedIds }),
    setFilter: (filter: RecentsFilter) => change({ filter }),
  };
}

/** Ignores an accidental second press, meant for something that lay over the list and has just closed. */
function placeCall(callKind: CallKind, phoneNumber: string): void {
  if (!isPressInDoubt(READ_MS)) void startCall(callKind, phoneNumber, "recents");
}

export function useRecentsController({ reservedBottomInset = 0 }: { reservedBottomInset?: number } = {}) {
  const router = useRouter();
  const { prefetchServiceProviderLogoForPhoneNumber, pushToDetail } = useDetailsNavigator();
  const contacts = usePermission("contacts");
  const hasContactsPermission = contacts.isAllowed;
  const { allRecents, isLoading, hasFailed, isRetrying, retry, deleteByIds, clearAll } = useVisibleRecents();
  const { stopEditing, ...mode } = useListMode();
  const [isSnackbarDismissed, setIsSnackbarDismissed] = useState(false);

  // The last call has been deleted, so there is nothing left to edit.
  if (mode.isEditing && allRecents.length === 0) stopEditing();

  const screenState = hasFailed
    ? "unavailable"
    : getScreenState(isLoading, allRecents.length, hasContactsPermission);
  const isEmpty = screenState === "empty-with-permission";
  const hasFewCalls = screenState === "few-calls";

  const { height: windowHeight } = useWindowSize();
  const { top: topInset, bottom: bottomInset } = useInsets();
  const fittingSuggestions = countFittingSuggestions({
    rowCount: allRecents.length,
    windowHeight,
    topInset,
    bottomInset,
    reservedBottomInset,
  });
  const showFewCallsFooter = hasFewCalls && (!hasContactsPermission || fittingSuggestions > 0);

  const isShortAndEmpty = isEmpty && windowHeight < ROOMY_WINDOW_HEIGHT;
  const suggested = useSuggestedContacts(
    hasFewCalls ? fittingSuggestions : isShortAndEmpty ? REDUCED_SUGGESTIONS : DEFAULT_SUGGESTIONS,
    hasContactsPermission && (isEmpty || showFewCallsFooter),
  );

  const findRow = (id: string) => allRecents.find((row) => row.id === id);

  return {
    ...mode,
    rows: allRecents.filter(RECENTS_FILTERS[mode.filter]),
    allRecents,
    screenState,
    isRetrying,
    retry,
    hasContactsPermission,
    showFewCallsFooter,
    showContactsSnackbar: screenState === "full-list" && !hasContactsPermission && !isSnackbarDismissed,
    suggestedContacts: suggested.contacts,
    suggestedContactsLoading: suggested.isLoading,

    deleteByIds(ids: string[]): void {
      deleteByIds(ids);
      mode.setSelectedIds(NOTHING_SELECTED);
    },
    clearAll(): void {
      clearAll();
      stopEditing();
    },

    handleRowPress(id: string): void {
      const row = findRow(id);
      if (!row) return;
      prefetchServiceProviderLogoForPhoneNumber(row.phoneNumber);
      pushToDetail({ phoneNumber: row.phoneNumber });
    },
    handleCallPress(id: string): void {
      const row = findRow(id);
      if (row) placeCall(CallKind.Relay, row.phoneNumber);
    },

    dismissContactsSnackbar: () => setIsSnackbarDismissed(true),
    async onSeeContacts(): Promise<void> {
      if (contacts.isBlocked) contacts.openSettings();
      else await contacts.request();
    },
    onTryDemoCall: () => placeCall(CallKind.Demo, getDemoCallNumber()),
    onCallContact(phoneNumber: string, contactId?: string): void {
      if (contactId) shownContactsActions.resetContact(contactId);
      placeCall(CallKind.Relay, phoneNumber);
    },
    onSeeAllContacts: () => router.navigate("/(app)/(tabs)/contacts"),
    onCallSettingsPress: () => router.navigate("/(app)/(tabs)/settings/call-preferences"),
  };
}
