import { useRouter } from "expo-router";
import { useEffect, useState } from "react";
import { hasFailedToLoad } from "#/src/api/queries/reading";
import { useSetVoicemailReadStatus, useVoicemailsList } from "#/src/api/queries/voicemails";
import { useDebugOverrides } from "#/src/foundation/debug";
import { usePermission } from "#/src/services/permissions";
import { applyVoicemailDebugMockCount } from "../debug-mock-voicemails";
import type { MavuVoicemailListAndroidViewProps, VoicemailListRow } from "../list-view/contract";
import { useVoicemailTranscriptionPreviews } from "../transcription/previews";
import { useVoicemailDeletion } from "../use-voicemail-deletion";

type VoicemailScreenState = "loading" | "unavailable" | "empty" | "has-voicemails";

type RowPress = Parameters<MavuVoicemailListAndroidViewProps["onRowPress"]>[0];

const NOTHING_SELECTED: string[] = [];

/** Loads all pages, one after another, since the list doesn't ask for the next page when it is scrolled. */
function useAllVoicemails() {
  const list = useVoicemailsList();
  const { fetchNextPage } = list;
  const isNextDue = list.hasNextPage && !list.isFetching && !list.isFetchNextPageError;
  useEffect(() => {
    if (isNextDue) void fetchNextPage();
  }, [isNextDue, fetchNextPage]);
  return list;
}

function useRows(voicemails: ReturnType<typeof applyVoicemailDebugMockCount>): VoicemailListRow[] {
  const previews = useVoicemailTranscriptionPreviews(
    voicemails.filter(({ read }) => read).map(({ id }) => id),
  );
  return voicemails.map(({ id, from, created_at, duration, read = false }) => {
    const isKept = read && Object.hasOwn(previews, id);
    return {
      id,
      phoneNumber: from,
      createdAt: created_at,
      duration,
      transcriptionText: (isKept && previews[id]) || undefined,
      transcriptionCompleted: isKept,
      isRead: read,
    };
  });
}

export function useVoicemailController() {
  const router = useRouter();
  const contacts = usePermission("contacts");
  const { mutate: setReadStatus } = useSetVoicemailReadStatus();
  const { deleteVoicemails, deleteAllVoicemails } = useVoicemailDeletion();
  const { mockCount } = useDebugOverrides("voicemail");
  const list = useAllVoicemails();
  const rows = useRows(
    applyVoicemailDebugMockCount(list.data?.pages.flatMap((page) => page.data) ?? [], mockCount),
  );

  const [wantsEditing, setWantsEditing] = useState(false);
  const [selected, setSelectedIds] = useState(NOTHING_SELECTED);
  const isEmpty = rows.length === 0;
  const stopEditing = () => {
    setWantsEditing(false);
    setSelectedIds(NOTHING_SELECTED);
  };
  // The last voicemail has been deleted. Edit mode must not come back with the next one.
  if (isEmpty && wantsEditing) stopEditing();

  const hasFailed = hasFailedToLoad(list);
  const emptyState = hasFailed ? "unavailable" : list.isLoading ? "loading" : "empty";
  const screenState: VoicemailScreenState = isEmpty ? emptyState : "has-voicemails";

  return {
    rows,
    hasContactsPermission: contacts.isAllowed,
    isEditing: wantsEditing,
    // Leaves out voicemails that another phone has deleted meanwhile.
    selectedIds: selected.filter((id) => rows.some((row) => row.id === id)),
    screenState,
    isRetrying: hasFailed && list.isFetching,
    retry: () => void list.refetch(),
    setSelectedIds,
    toggleEditing(): void {
      if (wantsEditing) stopEditing();
      else setWantsEditing(true);
    },
    deleteByIds(ids: string[]): void {
      void deleteVoicemails(ids);
      setSelectedIds(NOTHING_SELECTED);
    },
    clearAll(): void {
      void deleteAllVoicemails();
      stopEditing();
    },
    setReadStatusByIds(ids: string[], read: boolean): void {
      for (const id of ids) setReadStatus({ body: { id, read } });
      stopEditing();
    },
    handleRowPress(press: RowPress): void {
      if (wantsEditing) return;
      const { id, contactId, contactDisplayName } =
        typeof press === "string"
          ? { id: press, contactId: undefined, contactDisplayName: undefined }
          : press;
      router.navigate({
        pathname: "/(app)/(tabs)/voicemail/[id]",
        params: { id, ...(contactId && { contactId }), ...(contactDisplayName && { contactDisplayName }) },
      });
    },
    openGreeting: () => router.navigate({ pathname: "/voicemail-greeting", params: { isModal: "true" } }),
  };
}
