import { View } from "react-native";
import { useLineHeights } from "#/src/design-system/use-line-heights";
import { useSteadyProps } from "#/src/design-system/use-steady-props";
import { WindowedList } from "#/src/design-system/windowed-list";
import { useListTimes } from "#/src/foundation/times/passing-time";
import { useFontScale } from "#/src/platform/window";
import { type Caller, useCallers } from "#/src/services/contacts/use-callers";
import type { MavuVoicemailListAndroidViewProps, VoicemailListRow } from "./contract";
import { EditHeader, ListHeader } from "./list-header";
import { VoicemailRow } from "./voicemail-row";

const ROW_PADDING = 28;
const TALL_ROW_SCALE = 1.3;

function useRowHeight() {
  const isTall = useFontScale() > TALL_ROW_SCALE;
  const lineHeight = useLineHeights();
  const lines = lineHeight("body2High") + lineHeight("footnoteNormal") * (isTall ? 3 : 2);
  return { rowHeight: Math.ceil(lines + ROW_PADDING), isTall };
}

export function VoicemailListView(given: MavuVoicemailListAndroidViewProps) {
  const props = useSteadyProps(given);
  const { rows, isEditing, selectedIds, bottomContentInset = 0, onRowPress, onSelectionChange } = props;
  const { rowHeight, isTall } = useRowHeight();
  const tellTime = useListTimes();
  const callers = useCallers(
    rows.map(({ phoneNumber }) => phoneNumber),
    props.contactsPermissionGranted,
  );

  const press = ({ id }: VoicemailListRow, caller?: Caller) => {
    if (!isEditing) {
      onRowPress({ id, contactId: caller?.contactId, contactDisplayName: caller?.name });
      return;
    }
    const others = selectedIds.filter((other) => other !== id);
    onSelectionChange({ ids: others.length < selectedIds.length ? others : [...selectedIds, id] });
  };

  return (
    <View className="bg-beige-weakest" style={[{ paddingTop: props.statusBarHeightDp }, props.style]}>
      {isEditing ? <EditHeader {...props} /> : <ListHeader {...props} />}
      <WindowedList
        testID="voicemail-list"
        items={rows}
        itemHeight={rowHeight}
        keyOf={({ id }) => id}
        renderItem={(row) => {
          const caller = callers.get(row.phoneNumber);
          return (
            <VoicemailRow
              row={row}
              caller={caller}
              tellTime={tellTime}
              isEditing={isEditing}
              selected={selectedIds.includes(row.id)}
              isTall={isTall}
              strings={props.strings}
              onPress={() => press(row, caller)}
            />
          );
        }}
        contentContainerStyle={{ paddingBottom: bottomContentInset }}
      />
    </View>
  );
}
