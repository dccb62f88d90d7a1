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
/** In a narrower window the time would take the place of the name and the town. */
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
    // Nothing may stay selected out of sight.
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
        // The calls that come will stand below the filters, so the rows that stand for them do, too.
        <FadingView hidden={!props.showFilters} style={{ opacity: props.showFilters ? 1 : 0 }}>
          <FilterChips {...props} onFilterChange={changeFilter} />
        </FadingView>
      ) : null}
      <WindowedList
        // Another choice of calls is read from its top.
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
