import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams, useRouter } from "expo-router";
import { useState } from "react";
import { Alert } from "#/src/design-system/alert";
import { getLogger } from "#/src/foundation/logger";
import {
  allSelection,
  emptySelection,
  getSelectedUids,
  replaceSelection,
  toggleInSelection,
} from "./selection";
import { type TranscriptListItem, type TranscriptsTab, useTabTranscripts } from "./use-tab-transcripts";

const logger = getLogger("transcripts");

export function useTranscriptsController() {
  const { t } = useLingui();
  const router = useRouter();
  const params = useLocalSearchParams();
  const isLiveOnly = params.mode === "live-only";
  const [selectedTab, setSelectedTab] = useState<TranscriptsTab>(
    isLiveOnly || params.tab === "live" ? "live" : "calls",
  );
  const [isSelecting, setSelecting] = useState(false);
  const [selection, setSelection] = useState(emptySelection);

  const tab = isLiveOnly ? "live" : selectedTab;
  const transcripts = useTabTranscripts(tab);
  const { items, total, userId } = transcripts;
  const loadedUids = items.map(({ uid }) => uid);
  const selectedUids = getSelectedUids(selection, loadedUids);
  const allSelected = selection.mode === "all";
  const isWholeTabSelected = allSelected && selection.excludedIds.size === 0;
  const selectedCount = allSelected ? Math.max(0, total - selection.excludedIds.size) : selectedUids.size;

  const setSelectionMode = (isOn: boolean) => {
    setSelecting(isOn);
    setSelection(emptySelection());
  };

  /** A deletion that fails shows in the rows coming back. */
  const finishDeleting = async (
    deletion: Promise<unknown>,
    failure: string,
    context: object,
  ): Promise<void> => {
    await deletion.catch((error) => logger.error(failure, { error, ...context }));
  };

  const deleteSelection = async () => {
    if (!userId) return;
    if (selection.mode === "all") {
      const deletion = transcripts.deleteAllExcept([...selection.excludedIds]);
      await finishDeleting(deletion, "delete all transcripts in tab failed", { tab });
    } else {
      const uids = [...selectedUids];
      const deletion = transcripts.deleteRows(uids);
      await finishDeleting(deletion, "delete batch failed", { count: uids.length, tab });
    }
    setSelectionMode(false);
  };

  const handleRowPress = ({ uid, type }: TranscriptListItem) => {
    if (isSelecting) setSelection(toggleInSelection(selection, uid));
    else router.navigate({ pathname: "/settings/transcripts/[id]", params: { id: uid, type } });
  };

  return {
    tab,
    isLiveOnly,
    items,
    isLoading: transcripts.isLoading,
    isSelecting,
    selectedUids,
    selectedCount,
    allSelected,
    isWholeTabSelected,
    loadNextPage: transcripts.loadNextPage,
    handleRowPress,

    handleTabChange(next: TranscriptsTab): void {
      if (isLiveOnly) return;
      setSelectedTab(next);
      if (isSelecting) setSelectionMode(false);
    },
    openByUid(uid: string): void {
      const item = items.find((other) => other.uid === uid);
      if (item) handleRowPress(item);
    },
    setSelectedIds: (uids: readonly string[]) => setSelection(replaceSelection(selection, loadedUids, uids)),
    enterSelectionMode: () => setSelectionMode(true),
    exitSelectionMode: () => setSelectionMode(false),
    toggleSelectAll(): void {
      if (allSelected) setSelection(emptySelection());
      else if (items.length > 0) setSelection(allSelection());
    },

    async deleteByIds(uids: string[]): Promise<void> {
      if (!userId || uids.length === 0) return;
      await finishDeleting(transcripts.deleteRows(uids), "delete by ids failed", { count: uids.length, tab });
      setSelectionMode(false);
    },
    async deleteByIndices(indices: readonly number[]): Promise<void> {
      const uids = indices.flatMap((index) => loadedUids[index] ?? []);
      if (!userId || uids.length === 0) return;
      const context = { count: uids.length, tab };
      await finishDeleting(transcripts.deleteRows(uids), "delete by indices failed", context);
    },
    confirmDelete(): void {
      if (selectedCount === 0) return;
      const tabLabel = tab === "calls" ? t`call transcripts` : t`live transcripts`;
      Alert.alert(
        isWholeTabSelected
          ? t`Are you sure you want to delete all the ${tabLabel}?`
          : t`Are you sure you want to delete the selected transcripts?`,
        undefined,
        [
          { text: t`Cancel`, style: "cancel" },
          {
            text: isWholeTabSelected ? t`Delete all` : t`Delete (${{ count: selectedCount }})`,
            style: "destructive",
            onPress: () => void deleteSelection(),
          },
        ],
      );
    },
    confirmDeleteAllSavedTranscripts(): void {
      const deleteEverything = async () => {
        if (!userId) return;
        await finishDeleting(transcripts.deleteEverything(), "delete all saved transcripts failed", {});
        setSelectionMode(false);
      };
      Alert.alert(
        t`Delete All Saved Transcripts`,
        t`This will permanently delete call and live conversation transcripts.`,
        [
          { text: t`Cancel`, style: "cancel" },
          { text: t`Delete`, style: "destructive", onPress: () => void deleteEverything() },
        ],
      );
    },
  };
}

export type TranscriptsController = ReturnType<typeof useTranscriptsController>;
