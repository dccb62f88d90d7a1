import { useEffect } from "react";
import { View } from "react-native";
import { E911EmergencyLocationQuestion } from "#/src/features/emergency-call";
import { dismissKeyboard, useKeyboardHeight } from "#/src/platform/keyboard";
import { EmergencyOrigin } from "../engine/emergency-number";
import { selectIsOnCall } from "../engine/selectors";
import { startCall } from "../engine/start-call";
import { useCallStore } from "../engine/store";
import { CallKind } from "../engine/types";
import { useAddParticipant } from "../more-options/add-participant/use-add-participant";
import { heightUnderOptions } from "../more-options/height-under-options";

interface EmergencyLocationSheetProps {
  dialedNumber?: string;
  onDismissRequest: () => void;
}

/** Asks for the user's address before 911 is added to a running call. */
export function EmergencyLocationSheet({ dialedNumber = "", onDismissRequest }: EmergencyLocationSheetProps) {
  const { addParticipant } = useAddParticipant();
  const keyboardHeight = useKeyboardHeight();
  useEffect(dismissKeyboard, []);
  useEffect(() => () => heightUnderOptions.set(0), []);

  const callForHelp = () => {
    const state = useCallStore.getState();
    if (selectIsOnCall(state)) return addParticipant({ number: dialedNumber, isPlaceKnown: true });
    // The other side has hung up meanwhile: 911 is called in a new call.
    return startCall(CallKind.Relay, dialedNumber, EmergencyOrigin.EmergencyLocation, {
      replaceActiveEndedCallId: state.activeCallId,
    });
  };

  return (
    <View
      onLayout={({ nativeEvent }) => heightUnderOptions.set(nativeEvent.layout.height)}
      className="rounded-t-4xl bg-miscellaneous-sheet-background-base"
    >
      <E911EmergencyLocationQuestion
        dialedNumber={dialedNumber}
        onConfirmed={() => {
          onDismissRequest();
          return callForHelp();
        }}
      />
      <View style={{ height: keyboardHeight }} />
    </View>
  );
}
