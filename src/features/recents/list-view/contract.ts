import type { EditModeEvent, IdEvent, ListViewProps, SelectionEvent } from "#/src/design-system/list-view";

export type RecentsFilter = "all" | "missed" | "spam";

/** One group of calls with one number; contact names are found by the view itself. */
export interface RecentsRow {
  id: string;
  callSids: string[];
  phoneNumber: string;
  direction: string;
  missedCall: boolean;
  spam: boolean;
  startTime: string;
  count: number;
  city?: string;
  country?: string;
  subtitlePrefix?: string;
  fallbackSubtitle?: string;
  preferFallbackSubtitle: boolean;
  phoneTag?: string;
  /** The name of a tagged caller, in place of a contact's name or the number. */
  displayName?: string;
  serviceProviderName?: string;
  serviceProviderLogoUrl?: string;
  serviceProviderLogoBackgroundColor?: string;
}

export type RecentsListStrings = Record<
  | "title"
  | "edit"
  | "callSettings"
  | "moreOptions"
  | "clearAllLabel"
  | "clearAllTitle"
  | "clearAllMessage"
  | "clearAllConfirm"
  | "clearAllCancel"
  | "selected"
  /** Already contains the count. */
  | "selectedCountLabel"
  | "deleteSelected"
  | "exitEditMode"
  | "selectAll"
  | "call"
  | "details"
  | "filterAll"
  | "filterMissed"
  | "filterSpam",
  string
>;

/** The caller keeps edit mode, selection and filter: the view only reports changes, and shows what it is given. */
export interface MavuRecentsListAndroidViewProps extends ListViewProps {
  rows: RecentsRow[];
  contactsPermissionGranted: boolean;
  isEditing: boolean;
  selectedIds: string[];
  filter: RecentsFilter;
  /** "call-button": a row opens its details and the trailing button calls; "tap-to-call": the reverse. */
  rowInteractionMode: "call-button" | "tap-to-call";
  trailingSkeletonCount: number;
  trailingSkeletonVariant: "default" | "contact";
  showFilters: boolean;
  showEditAction: boolean;
  strings: RecentsListStrings;

  onRowPress(event: IdEvent): void;
  onTrailingActionPress(event: IdEvent): void;
  onSelectionChange(event: SelectionEvent): void;
  onEditModeChange(event: EditModeEvent): void;
  onFilterChange(event: { filter: RecentsFilter }): void;
  onDeleteSelected(event: SelectionEvent): void;
  /** Called after the user has confirmed it in the view. */
  onClearAll(): void;
  onCallSettingsPress(): void;
}
