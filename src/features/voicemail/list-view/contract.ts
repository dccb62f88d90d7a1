import type { EditModeEvent, ListViewProps, SelectionEvent } from "#/src/design-system/list-view";

export interface VoicemailListRow {
  id: string;
  phoneNumber: string;
  createdAt: string;
  duration: number;
  transcriptionText?: string;
  transcriptionCompleted: boolean;
  isRead: boolean;
}

export type VoicemailListStrings = Record<
  | "transcriptionPlaceholder"
  | "noAvailableTranscript"
  | "clearAllTitle"
  | "clearAllMessage"
  | "clearAllConfirm"
  | "clearAllCancel"
  | "clearAllMenuLabel"
  | "markAsRead"
  | "markAsUnread"
  | "selected"
  | "title"
  | "moreOptions"
  | "edit"
  | "greeting",
  string
>;

export interface MavuVoicemailListAndroidViewProps extends ListViewProps {
  rows: VoicemailListRow[];
  contactsPermissionGranted: boolean;
  isEditing: boolean;
  selectedIds: string[];
  trailingSkeletonCount: number;
  strings: VoicemailListStrings;

  onRowPress(event: string | { id: string; contactId?: string; contactDisplayName?: string }): void;
  onSelectionChange(event: SelectionEvent): void;
  onEditModeChange(event: EditModeEvent): void;
  onDeleteSelected(event: SelectionEvent): void;
  onReadStatusChange(event: SelectionEvent & { read: boolean }): void;
  /** Called after the user has confirmed it in the view. */
  onClearAll(): void;
  /** Opens the greeting editor. */
  onMenuAction(event?: unknown): void;
}
