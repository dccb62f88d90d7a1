import { t } from "@lingui/core/macro";
import { StyleSheet, View } from "react-native";
import { RoomBelow } from "../room-below";
import { useCallMoreOptionsSheet } from "../sheet-context";
import { MavuAddParticipantContactsView } from "./contacts-view";
import type { AddParticipantContactsStrings } from "./contacts-view/contract";
import { useAddParticipant } from "./use-add-participant";

const SEARCH_NO_RESULTS_QUERY_TOKEN = "__QUERY__";

/** The view fills in the name and what was searched for. */
function getStrings(): AddParticipantContactsStrings {
  const name = "{name}";
  return {
    call: t`Call`,
    callContactAccessibilityLabelTemplate: t`Call ${name}`,
    cancel: t`Cancel`,
    clearSearch: t`Clear search`,
    dialInstead: t`Dial a number instead`,
    noName: t`No Name`,
    noResultsTemplate: t`We couldn't find "${SEARCH_NO_RESULTS_QUERY_TOKEN}"`,
    search: t`Search`,
    selected: t`Selected`,
  };
}

export function CallMoreOptionsContactsRoute() {
  const { navigate, dismiss, expand } = useCallMoreOptionsSheet();
  const { addParticipant } = useAddParticipant();
  return (
    <View className="flex-1">
      <MavuAddParticipantContactsView
        style={styles.fill}
        strings={getStrings()}
        onCallContact={async ({ phoneNumber, contact }) => {
          await addParticipant({ number: phoneNumber, contact });
          dismiss();
        }}
        onDialInstead={() => navigate("dialer")}
        onRequestExpand={expand}
      />
      <RoomBelow />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
