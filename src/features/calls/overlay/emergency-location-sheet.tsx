import { useEffect } from "react";
import { View } from "react-native";
import { E911EmergencyLocationQuestion } from "#/src/features/emergency-call";
import { dismissKeyboard, useKeyboardHeight } from "#/src/platform/keyboard";
import { useAddParticipant } from "../more-options/add-participant/use-add-participant";

interface EmergencyLocationSheetProps {
  dialedNumber?: string;
  onDismissRequest: () => void;
}

/** Help joins a running call only once it is known where to send it. */
export function EmergencyLocationSheet({ dialedNumber = "", onDismissRequest }: EmergencyLocationSheetProps) {
  const { addParticipant } = useAddParticipant();
  const keyboardHeight = useKeyboardHeight();
  useEffect(dismissKeyboard, []);
  return (
    <View
      className="rounded-t-4xl bg-miscellaneous-sheet-background-base"
      style={{ paddingBottom: keyboardHeight }}
    >
      <E911EmergencyLocationQuestion
        dialedNumber={dialedNumber}
        onConfirmed={() => {
          onDismissRequest();
          return addParticipant({ number: dialedNumber, isPlaceKnown: true });
        }}
      />
    </View>
  );
}
