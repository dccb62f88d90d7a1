import { View } from "react-native";
import { FadingView } from "#/src/design-system/fading-view";
import { SkeletonRows } from "#/src/design-system/skeleton-rows";
import { useLineHeights } from "#/src/design-system/use-line-heights";
import { useSteadyProps } from "#/src/design-system/use-steady-props";
import { WindowedList } from "#/src/design-system/windowed-list";
import { useListTimes } from "#/src/foundation/times/passing-time";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { useCallers } from "#/src/services/contacts/use-callers";
import type { MavuRecentsListAndroidViewProps } from "./contract";
import { FilterChips } from "./filter-chips";
import { RECENTS_FILTERS } from "./filters";
import { EditHeader, ListHeader } from "./list-header";
import { RecentsListRow } from "./recents-row";

const ROW_HEIGHT = 66;
const ROW_PADDING = 26;
/** In a narrower window, the time gets a line of its own: beside it, name and town would have too little room. */
const leastWidthForTime = (fontScale: number) => 160 + 200 * fontScale;

function useRowHeight(): { rowHeight: number; isTall: boolean } {
  const fontScale = useFontScale();
  const lineHeight = useLineHeights();
  const { width } = useWindowSize();
  const isTall = width < leastWidthForTime(fontScale);
  const lines = lineHeight("body2High") + lineHeight("footnoteNormal") * (isTall ? 2 : 1);
  return { rowHeight: Math.max(ROW_HEIGHT, Math.ceil(lines + ROW_PADDING)), isTall };
}

export function RecentsListView(given: MavuRecentsListAndroidViewProps) {
  const props = useSteadyProps(given);
  const { rows, filter, isEditing, selectedIds, bottomContentInset = 0, onSelectionChange } = props;
  const { rowHeight, isTall } = useRowHeight();
  const tellTime = useListTimes();
  const callers = useCallers(
    rows.map(({ phoneNumber }) => phoneNumber),
    props.contactsPermissionGranted,
  );
  const shown = rows.filter(RECENTS_FILTERS[filter]);
  const isLoading = props.trailingSkeletonCount > 0 && props.trailingSkeletonVariant === "default";
  const selected = new Set(selectedIds);
  const toggle = (id: string) =>
    onSelectionChange({
      ids: selected.has(id) ? selectedIds.filter((other) => other !== id) : [...selectedIds, id],
    });
  const changeFilter: typeof props.onFilterChange = (event) => {
    // Calls that the new filter hides must not stay selected.
    if (selected.size > 0) onSelectionChange({ ids: [] });
    props.onFilterChange(event);
  };

  return (
    <View className="bg-beige-weakest" style={[{ paddingTop: props.statusBarHeightDp }, props.style]}>
      {isEditing ? (
        <EditHeader {...props} allIds={shown.map(({ id }) => id)} isFiltered={shown.length < rows.length} />
      ) : (
        <ListHeader {...props} />
      )}
      {props.showFilters || isLoading ? (
        // Already takes up its room while the calls are loading, so that nothing moves when they appear.
        <FadingView hidden={!props.showFilters} style={{ opacity: props.showFilters ? 1 : 0 }}>
          <FilterChips {...props} onFilterChange={changeFilter} />
        </FadingView>
      ) : null}
      <WindowedList
        // Another filter starts at the top of the list.
        key={filter}
        testID="recents-list"
        items={shown}
        itemHeight={rowHeight}
        keyOf={({ id }) => id}
        renderItem={(row) => (
          <RecentsListRow
            row={row}
            caller={callers.get(row.phoneNumber)}
            tellTime={tellTime}
            isEditing={isEditing}
            selected={selected.has(row.id)}
            isTall={isTall}
            rowInteractionMode={props.rowInteractionMode}
            strings={props.strings}
            onRowPress={props.onRowPress}
            onTrailingActionPress={props.onTrailingActionPress}
            onToggle={toggle}
          />
        )}
        footer={
          props.trailingSkeletonCount > 0 ? (
            <SkeletonRows
              count={props.trailingSkeletonCount}
              rowHeight={rowHeight}
              isStill={props.trailingSkeletonVariant === "contact"}
            />
          ) : null
        }
        contentContainerStyle={{ paddingBottom: bottomContentInset }}
      />
    </View>
  );
}
