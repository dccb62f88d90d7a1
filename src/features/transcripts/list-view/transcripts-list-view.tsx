import { View } from "react-native";
import { typographyDefinitions } from "#/src/design-system/tokens/typography";
import { WindowedList } from "#/src/design-system/windowed-list";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import type { MavuTranscriptsListViewProps, TranscriptsListRow } from "./contract";
import { createRowMeasure, DIVIDER_HEIGHT } from "./row-layout";
import { TranscriptRow } from "./transcript-row";

/** Wide enough for a title in capitals: a row too high is better than one cut off. */
const CHARACTER_WIDTH = 0.54;

/** As high as its rows, within its parent: the height in `style` is only an estimate. */
export function TranscriptsListView(props: MavuTranscriptsListViewProps) {
  const { rows, isEditing, selectedIds, onEditModeChange, onSelectionChange } = props;
  const { countRowLines, getRowHeight } = createRowMeasure({
    fontScale: useFontScale(),
    title: typographyDefinitions.body2Normal,
    date: typographyDefinitions.footnoteNormal,
    wrapperWidth: useWindowSize().width,
    isSelecting: isEditing,
    characterWidth: CHARACTER_WIDTH,
  });
  const firstId = rows[0]?.id;
  const heightOf = ({ id, title, subtext }: TranscriptsListRow) =>
    getRowHeight(title, subtext) + (id === firstId ? 0 : DIVIDER_HEIGHT);
  const height = rows.reduce((sum, row) => sum + heightOf(row), 0);
  const selected = new Set(selectedIds);

  return (
    <View className="shrink" style={{ height }}>
      <WindowedList
        testID="transcripts-list"
        items={rows}
        itemHeight={heightOf}
        keyOf={({ id }) => id}
        onEndReached={props.onEndReached}
        renderItem={(row) => (
          <TranscriptRow
            row={row}
            isEditing={isEditing}
            selected={selected.has(row.id)}
            {...countRowLines(row.title, row.subtext)}
            hasDivider={row.id !== firstId}
            strings={props.strings}
            onRowPress={props.onRowPress}
            onDelete={props.onDelete}
            onLongPress={() => {
              onEditModeChange({ isEditing: true });
              onSelectionChange({ ids: [row.id] });
            }}
          />
        )}
      />
    </View>
  );
}
