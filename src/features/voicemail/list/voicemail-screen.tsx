import { useLingui } from "@lingui/react/macro";
import { StyleSheet, View } from "react-native";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { useLiveTranscribeOverlayBottomInset } from "#/src/features/live-transcribe";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { MavuVoicemailListAndroidView } from "../list-view";
import type { VoicemailListStrings } from "../list-view/contract";
import { useVoicemailController } from "./use-voicemail-controller";
import { VoicemailEmptyState, VoicemailsUnavailable } from "./voicemail-empty-state";

const LOWEST_TOP_INSET = 48;
const LIST_HEADER_HEIGHT = 64;
const NOTHING: never[] = [];

function useListStrings(): VoicemailListStrings {
  "use memo";
  const { t } = useLingui();
  return {
    transcriptionPlaceholder: t`Tap to view transcript`,
    noAvailableTranscript: t`No available transcript`,
    clearAllTitle: t`Delete all voicemails?`,
    clearAllMessage: t`This will permanently remove all your voicemails.`,
    clearAllConfirm: t`Delete`,
    clearAllCancel: t`Cancel`,
    clearAllMenuLabel: t`Delete All`,
    markAsRead: t`Mark as read`,
    markAsUnread: t`Mark as unread`,
    selected: t`Selected`,
    title: t`Voicemail`,
    moreOptions: t`More options`,
    edit: t`Edit`,
    greeting: t`Greeting`,
  };
}

export function VoicemailScreen() {
  const voicemail = useVoicemailController();
  const strings = useListStrings();
  const topInset = useStatusBarHeight();
  const bottomInset = useLiveTranscribeOverlayBottomInset();
  const { screenState } = voicemail;
  const hasVoicemails = screenState === "has-voicemails";
  const isEditing = hasVoicemails && voicemail.isEditing;
  useBackEnds(isEditing, voicemail.toggleEditing);

  if (screenState === "loading") return <View className="flex-1 bg-beige-weakest" />;
  return (
    <View className="flex-1 overflow-hidden bg-beige-weakest">
      <MavuVoicemailListAndroidView
        rows={hasVoicemails ? voicemail.rows : NOTHING}
        contactsPermissionGranted={voicemail.hasContactsPermission}
        isEditing={isEditing}
        selectedIds={hasVoicemails ? voicemail.selectedIds : NOTHING}
        trailingSkeletonCount={0}
        bottomContentInset={bottomInset}
        statusBarHeightDp={topInset}
        strings={strings}
        style={StyleSheet.absoluteFill}
        onRowPress={voicemail.handleRowPress}
        onSelectionChange={({ ids }) => voicemail.setSelectedIds(ids)}
        onEditModeChange={(wanted) => {
          if (wanted.isEditing !== voicemail.isEditing) voicemail.toggleEditing();
        }}
        onDeleteSelected={({ ids }) => voicemail.deleteByIds(ids)}
        onReadStatusChange={({ ids, read }) => voicemail.setReadStatusByIds(ids, read)}
        onClearAll={voicemail.clearAll}
        onMenuAction={voicemail.openGreeting}
      />
      {hasVoicemails ? null : (
        <View
          className="absolute inset-x-0 bottom-0"
          style={{ top: Math.max(topInset, LOWEST_TOP_INSET) + LIST_HEADER_HEIGHT }}
        >
          {screenState === "unavailable" ? (
            <VoicemailsUnavailable
              bottomContentInset={bottomInset}
              isRetrying={voicemail.isRetrying}
              onRetry={voicemail.retry}
            />
          ) : (
            <VoicemailEmptyState
              bottomContentInset={bottomInset}
              onCustomizeGreeting={voicemail.openGreeting}
            />
          )}
        </View>
      )}
    </View>
  );
}
